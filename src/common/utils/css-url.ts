/** A server's address as a CSS image. The quotes keep it from ending the declaration. */
export const cssUrl = (address: string) => `url(${JSON.stringify(address)})`
