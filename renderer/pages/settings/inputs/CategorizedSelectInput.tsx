import { useTranslation } from 'react-i18next'
import { sanitizeLanguage } from '#shared/i18n/languages'
import type { DropdownGroup } from '../../../components/DropdownSelect/DropdownSelect'
import type { SettingInputProps } from '../../../components/Setting/input'
import { SelectInput, usePossibleValues } from '../../../components/Setting/SelectInput'
import { useSettingTranslation } from '../../../components/Setting/texts'

const OTHER = 'Other'

/** Groups values by the part before the colon: "Nature:Rain" belongs to "Nature". Values without a group come last. */
export function groupValues(values: readonly string[], texts: Readonly<Record<string, string>> = {}, language?: string): DropdownGroup[] {
  const groups = new Map<string, DropdownGroup>()
  for (const value of values) {
    const [category, label] = value.includes(':') ? value.split(':') : [OTHER, value]
    if (!category) continue
    const group = groups.get(category) ?? { category, options: [] }
    group.options.push({ value, text: texts[value] ?? texts[label!] ?? label })
    groups.set(category, group)
  }
  const place = ({ category }: DropdownGroup) => Number(category === OTHER)
  return [...groups.values()].sort((a, b) => place(a) - place(b) || a.category.localeCompare(b.category, language))
}

export function CategorizedSelectInput(props: SettingInputProps<string>) {
  const { id, meta } = props.setting
  const { i18n } = useTranslation()
  const { options } = useSettingTranslation(props.setting)
  const values = usePossibleValues(id, meta)
  return (
    <SelectInput
      {...props}
      groupedOptions={meta?.dataType === 'enum' ? groupValues(values, options, sanitizeLanguage(i18n.language)) : []}
    />
  )
}
