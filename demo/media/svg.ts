/** Makes a text from a picture's address safe inside its markup. */
export const escape = (text: string) => text.replace(/[<>&"']/g, c => `&#${c.charCodeAt(0)};`)

export const repeat = (count: number, draw: (i: number) => string) => Array.from({ length: count }, (_, i) => draw(i)).join('')
