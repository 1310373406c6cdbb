// An unbreakable unit: a word, a number or one Chinese character, with its punctuation.
const PIECES = /[（【《「“‘([]*(?:[\p{Script=Latin}\p{N}][\p{Script=Latin}\p{N}\p{M}.,'’%+\-/]*|\P{M}\p{M}*)[，。！？；：、）】》」”’)\],.!?:;%]*\s*/gu

/** Wraps a text into a limited number of lines; overflow ends in "…". */
export function wrapText(text: string, measure: (text: string) => number, width: number, most: number): string[] {
  const fits = (line: string) => measure(line.trimEnd()) <= width
  const pieces: string[] = text.trim().match(PIECES) ?? []
  const lines: string[] = []
  let line = ''
  for (let piece = pieces.shift(); piece !== undefined; piece = pieces.shift()) {
    if (fits(line + piece)) {
      line += piece
      continue
    }
    // A single word that is longer than a line breaks anywhere.
    if (!line) {
      const head = longest(piece, fits)
      line = head
      pieces.unshift(piece.slice(head.length))
    }
    else { pieces.unshift(piece) }
    if (lines.length === most - 1) return [...lines, `${longest(line + pieces.join(''), part => fits(`${part}…`)).trimEnd()}…`]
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
