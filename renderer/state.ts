import { useDispatch, useSelector } from 'react-redux'
import type { AppDispatch, RootState } from '#shared/store/store'

export const useAppSelector = useSelector.withTypes<RootState>()
export const useAppDispatch = useDispatch.withTypes<AppDispatch>()

export const useDarkMode = (): boolean => useAppSelector((state) => state.appSettingsReducer.DarkMode.value === true)
