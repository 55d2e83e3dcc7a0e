import { setSetting } from '#shared/slices/appSettings'
import { selectNetworkMode, selectNoDataMode } from '#shared/store/selectors'
import { useAppDispatch, useAppSelector } from '../../state'

/** The administrator or the installer has switched off what the data-sharing question asks about. */
export function useDataCollectionOff(): boolean {
  const networkMode = useAppSelector(selectNetworkMode)
  const noDataMode = useAppSelector(selectNoDataMode)
  return networkMode || noDataMode
}

export function useRecordShareData() {
  const dispatch = useAppDispatch()
  return (share: boolean) => {
    dispatch(setSetting({ settingName: 'ShareData', value: share }))
    dispatch(setSetting({ settingName: 'UserAnsweredShareData', value: true }))
    dispatch(setSetting({ settingName: 'UserShareDataSelection', value: share }))
  }
}
