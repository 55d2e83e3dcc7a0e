interface WellbeingModalProps {
  /** Closes the dialog. */
  toggleModal: () => void
  /** The step that it starts with. */
  initialMode?: 'Hydration' | 'Movement'
}

export function WellbeingModal(_props: WellbeingModalProps) {
  return null
}
