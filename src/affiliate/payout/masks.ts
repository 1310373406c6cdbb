/** Leaves the last four digits: **** 4567. */
export const hideCardNumber = (number: string) => number && `**** ${number.slice(-4)}`

/** Leaves the first three and the last four characters: 310***********3421. */
export const hideIdNumber = (number: string) => [...number].map((digit, index) => index < 3 || index >= number.length - 4 ? digit : '*').join('')
