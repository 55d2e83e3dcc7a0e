import { setSetting } from '#shared/slices/appSettings'
import { useAppDispatch } from '../../state'

export function useRecordShareData() {
  const dispatch = useAppDispatch()
  return (share: boolean) => {
    dispatch(setSetting({ settingName: 'ShareData', value: share }))
    dispatch(setSetting({ settingName: 'UserAnsweredShareData', value: true }))
    dispatch(setSetting({ settingName: 'UserShareDataSelection', value: share }))
  }
}
