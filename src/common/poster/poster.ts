/**
 * What a poster is drawn from: plain data. Positions and sizes are the poster's own units, however large it is shown or saved.
 * The order is the painting order: a later item covers an earlier one.
 */
export interface Poster {
  width: number
  height: number
  items: PosterItem[]
  /** How the button that saves it looks; a wide one fills the bar under the poster. */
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

/** Fills its box without being stretched: what is too wide or too high is cut off evenly. */
export interface PictureItem extends Box {
  picture: string
  /** Left out if it can't be loaded; without this the whole poster fails. */
  mayMiss?: boolean
}

/** `y` is the vertical middle of the first line, `x` the left edge or, centred, the middle. */
export interface TextItem {
  text: string
  x: number
  y: number
  size: number
  weight?: number
  color: string
  align?: 'left' | 'center'
  /** More than so many lines end in "…". Without this the text is one line. */
  wrap?: { width: number, lineHeight: number, lines: number }
  /** A single line gets smaller type rather than run beyond this width. */
  fit?: number
  /** Each character takes this width, so that what follows stands right with every font. */
  pitch?: number
  struck?: boolean
}

/** A coloured surface. A flat one is a line. */
export interface BoxItem extends Box {
  fill: string | Gradient
}

export interface Gradient {
  /** From the first to the last colour, evenly. */
  colors: string[]
  /** Towards the right instead of down. */
  across?: boolean
}
