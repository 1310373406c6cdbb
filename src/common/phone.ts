/** A mainland mobile number. */
export const isMobile = (phone: string) => /^1[3-9]\d{9}$/.test(phone)

/** A number as it may be seen by others: the first eleven digits in a row keep three and four of them. */
export const hideMobile = (phone: string) => phone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
