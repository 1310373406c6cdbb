/**
 * The description of a poster. Positions and sizes are in poster units, independent of the output size.
 * Items are painted in order: a later one covers an earlier one.
 */
export interface Poster {
  width: number
  height: number
  items: PosterItem[]
  /** The style of the save button; a wide one fills the bar under the poster. */
  button?: { fill: string, color?: string, wide?: boolean }
}

export type PosterItem = PictureItem | TextItem | BoxItem

interface Box {
  x: number
  y: number
  width: number
  height: number
  /** Rounds the corners; half of the shorter side makes a circle. */
  radius?: number
}

/** Like `object-fit: cover`. */
export interface PictureItem extends Box {
  picture: string
  /** Skipped if it can't be loaded; otherwise the whole poster fails. */
  optional?: boolean
}

/** `y` is the vertical middle of the first line; `x` is the left edge, or the middle of centred text. */
export interface TextItem {
  text: string
  x: number
  y: number
  size: number
  weight?: number
  color: string
  align?: 'left' | 'center'
  /** The maximum number of lines, ending in "…". By default the text is one line. */
  wrap?: { width: number, lineHeight: number, lines: number }
  /** A single line shrinks its font to fit this width. */
  fit?: number
  /** A fixed width for each character, so that what follows lines up in any font. */
  pitch?: number
  struck?: boolean
}

/** A filled rectangle; a thin one is a line. */
export interface BoxItem extends Box {
  fill: string | Gradient
}

export interface Gradient {
  /** An even gradient from the first colour to the last. */
  colors: string[]
  /** The gradient runs left to right instead of downwards. */
  across?: boolean
}
