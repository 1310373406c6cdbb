/** The form in which the payment password is sent: the lower-case hex MD5 of its UTF-8 bytes. */
export const md5Hex = async (text: string) => (await import('js-md5')).md5(text)
