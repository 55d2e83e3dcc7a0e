// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { DropdownSelect } from './DropdownSelect'

const options = [{ value: 'Auto', text: 'Automatic' }, { value: 'Manual' }]
const groupedOptions = [{ category: 'Europe', options: [{ value: 'fi', text: 'Suomi' }] }]

test.each([
  ['in another case', 'auto', 'Automatic'],
  ['without a text of its own', 'Manual', 'Manual'],
  ['inside a group', 'FI', 'Suomi'],
  ['that the list does not offer', 'Turbo', 'Turbo'],
  ['that is empty', '', 'Select'],
  ['that stands for none', '_placeholder', 'Select'],
])('shows a value %s', (_, value, shown) => {
  render(<DropdownSelect options={options} groupedOptions={groupedOptions} value={value} placeholder="Select" changeSelection={() => {}} />)
  expect(screen.getByRole<HTMLSelectElement>('combobox').selectedOptions[0]?.text.trim()).toBe(shown)
})
