export function ExternalMicrophone() {
  return null
}
