/** The payment password crosses the line in this form: 32 lower-case digits of the text's UTF-8 bytes. */
export const md5Hex = async (text: string) => (await import('js-md5')).md5(text)
