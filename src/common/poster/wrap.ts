// An unbreakable unit: a word, a number or one Chinese character, with its punctuation.
const TOKENS = /[（【《「“‘([]*(?:[\p{Script=Latin}\p{N}][\p{Script=Latin}\p{N}\p{M}.,'’%+\-/]*|\P{M}\p{M}*)[，。！？；：、）】》」”’)\],.!?:;%]*\s*/gu

/** Wraps a text into a limited number of lines; overflow ends in "…". */
export function wrapText(text: string, measure: (text: string) => number, width: number, maxLines: number): string[] {
  const fits = (line: string) => measure(line.trimEnd()) <= width
  const tokens: string[] = text.trim().match(TOKENS) ?? []
  const lines: string[] = []
  let line = ''
  for (let token = tokens.shift(); token !== undefined; token = tokens.shift()) {
    if (fits(line + token)) {
      line += token
      continue
    }
    // A single word that is longer than a line breaks anywhere.
    if (!line) {
      const head = longest(token, fits)
      line = head
      tokens.unshift(token.slice(head.length))
    }
    else { tokens.unshift(token) }
    if (lines.length === maxLines - 1) return [...lines, `${longest(line + tokens.join(''), part => fits(`${part}…`)).trimEnd()}…`]
    lines.push(line.trimEnd())
    line = ''
  }
  return line ? [...lines, line.trimEnd()] : lines
}

/** The longest prefix that fits, at least one character. */
function longest(text: string, fits: (text: string) => boolean) {
  const characters = [...text]
  let count = 1
  while (count < characters.length && fits(characters.slice(0, count + 1).join(''))) count++
  return characters.slice(0, count).join('')
}
