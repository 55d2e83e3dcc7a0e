import { setDfuCompleteStatus } from '#shared/slices/dfuExecution'
import { DropdownSelect } from '../../components/DropdownSelect/DropdownSelect'
import { useAppDispatch, useAppSelector } from '../../state'
import { selectDfuCompleteStatus, selectDfuTestMode } from '../../updates/test-mode'
import { CheckRow, Row } from './Row'
import { switchUpdateTestMode, TEST_MODE } from './update-test-mode'

const RESULTS = ['Succeeded', 'Failed'].map((value) => ({ value }))

export function UpdateTestRows() {
  const dispatch = useAppDispatch()
  const testMode = useAppSelector(selectDfuTestMode)
  const result = useAppSelector(selectDfuCompleteStatus)
  return (
    <>
      <CheckRow
        title="DFU Execution Test Mode"
        description="Offers every device an update and plays it without touching the device."
        checked={testMode === TEST_MODE}
        onChange={switchUpdateTestMode}
      />
      <Row title="DFU Completion Result" description="How the next simulated update ends.">
        {(titleId) => (
          <DropdownSelect
            ariaLabelledBy={titleId}
            options={RESULTS}
            value={result}
            changeSelection={(value) => dispatch(setDfuCompleteStatus(value))}
          />
        )}
      </Row>
    </>
  )
}
