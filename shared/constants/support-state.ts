/** The stages of a product, from before its release to the end of its support. */
export const SupportDataState = {
  PRERELEASE: 'Prerelease',
  RELEASED_UPDATE_REQUIRED: 'ReleasedUpdateRequired',
  RELEASED: 'Released',
  NEAR_END_OF_LIFE: 'NearEndOfLife',
  END_OF_LIFE: 'EndOfLife',
} as const
export type SupportDataState = (typeof SupportDataState)[keyof typeof SupportDataState]
