/** Opens the phone's dialler with the number; the shopper starts the call. */
export function callPhone(number: string) {
  location.href = `tel:${number.replace(/[^\d+*#,;]/g, '')}`
}
