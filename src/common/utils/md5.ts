import { md5 } from 'js-md5'

/** The form in which the payment password is sent: the lower-case hex MD5 of its UTF-8 bytes. */
export const md5Hex = (text: string) => md5(text)
