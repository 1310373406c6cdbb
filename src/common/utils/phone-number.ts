/** A mainland mobile number. */
export const isMobile = (phone: string) => /^1[3-9]\d{9}$/.test(phone)

/** Masks the middle four of the first eleven consecutive digits: 138****8000. */
export const hideMobile = (phone: string) => phone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')

/** Assigned mobile prefixes. Stricter than `isMobile`: for numbers that will be called. */
export const isAssignedMobile = (phone: string) => /^1(?:3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/.test(phone)

/** A landline number, with or without its area code. */
export const isLandline = (phone: string) => /^(?:\d{3,4}-)?\d{7,8}$/.test(phone)
