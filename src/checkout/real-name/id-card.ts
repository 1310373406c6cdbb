/** Eighteen characters in the form of an identity number: region, date of birth, serial, check character. */
export const isIdCard = (text: string) => /^[1-9]\d{5}(?:18|19|20|3\d)\d{2}(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3}[\dX]$/i.test(text)

/** Three digits, eleven asterisks, four digits. */
export const maskIdCard = (text: string) => text.replace(/(\d{3})\d{8,11}(\d{4})/, '$1***********$2')
