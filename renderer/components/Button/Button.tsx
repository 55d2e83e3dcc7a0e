import type { ComponentProps } from 'react'
import { classes } from '../classes'
import styles from './Button.module.css'

export interface ButtonProps extends ComponentProps<'button'> {
  /** primary: the one main action of a view. secondary: all others. quiet: without an edge. link: inside or below running text. */
  variant?: 'primary' | 'secondary' | 'quiet' | 'link'
}

export function Button({ variant = 'secondary', type = 'button', className, ...attributes }: ButtonProps) {
  return <button {...attributes} type={type} className={classes(styles[variant], className)} />
}

export interface IconButtonProps extends ComponentProps<'button'> {
  /** The accessible name; the icon itself is the child. */
  label: string
}

export function IconButton({ label, type = 'button', className, ...attributes }: IconButtonProps) {
  return <button {...attributes} type={type} aria-label={label} className={classes(styles.icon, className)} />
}
