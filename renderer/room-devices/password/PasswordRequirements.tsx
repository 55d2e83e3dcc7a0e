import { useTranslation } from 'react-i18next'
import {
  PASSWORD_MIN_LENGTH,
  PASSWORD_REGEX_LOWERCASE,
  PASSWORD_REGEX_NUMBERS,
  PASSWORD_REGEX_SPECIAL_CHARS,
  PASSWORD_REGEX_UPPERCASE,
} from '#shared/constants/passwords'
import { SvgCheckmark } from '../../components/Icons/Icons'
import styles from './password.module.css'

const hasTwo = (characters: RegExp) => (password: string) => (password.match(characters)?.length ?? 0) >= 2

/** The rules for the password of a device, in the order of their texts. */
const RULES = [
  (password: string) => password.length >= PASSWORD_MIN_LENGTH,
  hasTwo(PASSWORD_REGEX_LOWERCASE),
  hasTwo(PASSWORD_REGEX_UPPERCASE),
  hasTwo(PASSWORD_REGEX_NUMBERS),
  hasTwo(PASSWORD_REGEX_SPECIAL_CHARS),
]

export const isStrongPassword = (password: string): boolean => RULES.every((isMet) => isMet(password))

/** The rules, and which of them a password meets. */
export function PasswordRequirements({ password }: { password: string }) {
  const { t } = useTranslation()
  const text = (key: string) => t(`DeviceSettings.ADMIN_PASSWORD.${key}`)
  return (
    <ul className={styles.rules} aria-label={text('REQUIREMENTS_HEADING')}>
      {RULES.map((isMet, place) => (
        <li key={place} className={isMet(password) ? styles.met : undefined}>
          <span className={styles.mark} aria-hidden>
            {isMet(password) && <SvgCheckmark />}
          </span>
          <span className="visually-hidden">{text(isMet(password) ? 'REQUIREMENT_MET' : 'REQUIREMENT_NOT_MET')}: </span>
          {text(`RECOMMENDATION_${place + 1}`)}
        </li>
      ))}
    </ul>
  )
}
