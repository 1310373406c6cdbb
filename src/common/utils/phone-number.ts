/** A mainland mobile number. */
export const isMobile = (phone: string) => /^1[3-9]\d{9}$/.test(phone)

/** A number as it may be seen by others: the first eleven digits in a row keep three and four of them. */
export const hideMobile = (phone: string) => phone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')

/** Prefixes that are given out to mobile phones. Stricter than `isMobile`: for numbers that somebody is going to ring. */
export const isGivenMobile = (phone: string) => /^1(?:3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/.test(phone)

/** A number of a house, with its area code or without. */
export const isLandline = (phone: string) => /^(?:\d{3,4}-)?\d{7,8}$/.test(phone)
