// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { DropdownSelect } from './DropdownSelect'

const options = [{ value: 'auto' }, { value: 'Auto', text: 'Automatic' }, { value: 'Manual' }]
const groupedOptions = [{ category: 'Europe', options: [{ value: 'fi', text: 'Suomi' }] }]

const shown = () => screen.getByRole<HTMLSelectElement>('combobox').selectedOptions[0]?.text.trim()

test.each([
  ['the text of an option', 'Auto', 'Automatic'],
  ['the text of an option for a value in capitals', 'MANUAL', 'Manual'],
  ['the text of an option in a group', 'FI', 'Suomi'],
  ['a value that the list does not offer', 'Turbo', 'Turbo'],
  ['the placeholder for an empty value', '', 'Select'],
  ['the placeholder for the value that means “nothing chosen”', '_placeholder', 'Select'],
])('shows %s', (_, value, text) => {
  render(<DropdownSelect options={options} groupedOptions={groupedOptions} value={value} placeholder="Select" changeSelection={() => {}} />)
  expect(shown()).toBe(text)
})

test('shows an empty value as chosen where the list offers one', () => {
  const list = (value?: string) => (
    <DropdownSelect options={[{ value: '', text: 'No certificates' }]} value={value} placeholder="Select" changeSelection={() => {}} />
  )
  const { rerender } = render(list())
  expect(shown()).toBe('Select')
  rerender(list(''))
  expect(shown()).toBe('No certificates')
})

test('the second click of a double click on an option changes nothing that lies below the list', () => {
  const change = vi.fn()
  render(
    <>
      <DropdownSelect options={options} changeSelection={() => {}} />
      <button onClick={change}>Below</button>
    </>,
  )
  const option = screen.getByRole('option', { name: 'Manual' })
  fireEvent.mouseUp(option)
  fireEvent.click(option, { detail: 1 })
  for (const detail of [2, 1, 2]) {
    fireEvent.mouseDown(screen.getByRole('button'), { detail })
    fireEvent.click(screen.getByRole('button'), { detail })
  }
  expect(change).toHaveBeenCalledTimes(2)
})
