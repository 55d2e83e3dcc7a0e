export const capitalizeFirstLetter = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)

export const capitalizeEachWord = (text: string): string => text.split(' ').map(capitalizeFirstLetter).join(' ')

/** An element id made from the name of a setting. */
export const sanitizeHtmlId = (text: string): string =>
  text
    .toLowerCase()
    .replaceAll(' ', '-')
    .replace(/[^0-9a-z-]/g, '')
