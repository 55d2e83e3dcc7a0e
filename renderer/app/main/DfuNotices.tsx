import { useEffect, useState } from 'react'
import { setReplugDeviceId } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { lateDialog } from '../../components/Late/late'
import { useAppDispatch, useAppSelector } from '../../state'

const ReplugDeviceModal = lateDialog(async () => (await import('../../components/DfuDialogs/ReplugDeviceModal')).ReplugDeviceModal)
const UnsupportedLanguageDfuModal = lateDialog(
  async () => (await import('../../components/DfuDialogs/UnsupportedLanguageDfuModal')).UnsupportedLanguageDfuModal,
)

const MISSING_LANGUAGE = 'FirmwareMissingLanguage'

/** Names the first update that waits because the firmware lacks the device's language. */
function selectUnsupportedLanguageRequest(state: RootState): string | undefined {
  const records = Object.entries(state.devicesReducer.deviceDfuExecutionStatus)
  const found = records.find(([, { status }]) => status === MISSING_LANGUAGE)
  return found && `${found[0]}:${found[1].dfuRequestId || MISSING_LANGUAGE}`
}

// Lives as long as the page: one warning for each request, however often the layout is shown anew.
const shownUnsupportedLanguageRequests = new Set<string>()

/** What a firmware update has to tell the user on whichever page. */
export function DfuNotices() {
  const dispatch = useAppDispatch()
  const replugDeviceId = useAppSelector((state) => state.devicesReducer.replugDeviceId)
  const request = useAppSelector(selectUnsupportedLanguageRequest)
  const [isLanguageWarningOpen, setLanguageWarningOpen] = useState(false)

  useEffect(() => {
    if (!request || shownUnsupportedLanguageRequests.has(request)) return
    shownUnsupportedLanguageRequests.add(request)
    setLanguageWarningOpen(true)
  }, [request])

  return (
    <>
      {replugDeviceId !== null && <ReplugDeviceModal onClose={() => dispatch(setReplugDeviceId(null))} />}
      {isLanguageWarningOpen && <UnsupportedLanguageDfuModal onClose={() => setLanguageWarningOpen(false)} />}
    </>
  )
}
