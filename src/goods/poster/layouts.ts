/*
 * Holds the app's own poster layouts as plain data and picks one by the shop's template number.
 * The first three share one arrangement through `framed`, and the others are written out because
 * their positions differ. builtInPoster fills a layout with the goods, while merchantPoster takes
 * only the button from it.
 */
import type { GoodsPosterInfo } from '@/common/poster/api'
import type { Poster, PosterItem } from '@/common/poster/poster'

/**
 * Vite collects these files at build time and gives their URLs under the path as written here. The
 * key that `art` builds must match it exactly; a name without a file gives undefined.
 */
const pictures = import.meta.glob<string>('./art/*.svg', { eager: true, query: '?url', import: 'default' })
type Box = [x: number, y: number, width: number, height: number]
const art = (name: string, ...[x, y, width, height]: Box): PosterItem => ({ picture: pictures[`./art/${name}.svg`], x, y, width, height })

/** A built-in poster layout, 290 units wide. A text's position is its left edge and vertical middle. */
interface Layout {
  /**
   * Comes before the goods picture in the poster's items, so the picture lies on top of it.
   */
  under: PosterItem[]
  goods: Box
  /** Covers the goods picture. */
  over: PosterItem[]
  title: { x: number, y: number, size: number, weight: number, align: 'left' | 'center', color: string }
  /**
   * The text is fitted into 276 - x units: 126 for a layout with x at 150, and 186 with x at 90.
   */
  subheading: { x: number, y: number, size: number, color: string }
  /**
   * The outer values place the currency sign, `whole` the large digits. The fraction takes its
   * size and height from the outer values, but its x follows from `whole.x` and the number of
   * digits.
   */
  price: { x: number, y: number, size: number, color: string, whole: { x: number, y: number, size: number } }
  /**
   * The name wraps within `width` at 18 units a line, so three lines need 54 units of height.
   */
  name: { x: number, y: number, width: number, lines: number, color: string }
  /**
   * The code is square, so one size serves as both its width and height.
   */
  qr: [x: number, y: number, size: number]
  /**
   * Also used for a merchant's own poster, so a change here reaches those as well.
   */
  button: Poster['button']
}

/**
 * Shared by the layouts with a centred title; 145 is half the width of 290. A layout adds its
 * colour and may move the title, as the fourth does with y 31.
 */
const title = { x: 145, y: 33, size: 23, weight: 600, align: 'center' } as const

/** The goods picture runs to the edges, in a frame; the three differ in their colours. */
const framed = (frame: string, button: string, colors: { title: string, subheading: string, price: string }): Layout => ({
  under: [],
  goods: [10, 10, 280, 290],
  over: [art(frame, 0, 0, 290, 332)],
  title: { x: 15, y: 20, size: 22, weight: 500, align: 'left', color: colors.title },
  subheading: { x: 150, y: 313, size: 16, color: colors.subheading },
  price: { x: 15, y: 315, size: 14, color: colors.price, whole: { x: 30, y: 313, size: 24 } },
  name: { x: 20, y: 365, width: 175, lines: 3, color: '#2A2A2A' },
  qr: [220, 345, 60],
  button: { fill: button },
})

/**
 * The keys are the template numbers, and the third must stay because layoutOf falls back to it.
 * Pieces that belong together have to be moved together: in the sixth, the code spans 124 to 175
 * across, inside its backing `qr-6` from 105 to 194. The backgrounds are taller than the poster's
 * 417 units and run past its lower edge.
 */
const layouts: Record<number, Layout> = {
  1: framed('frame-1', '#FF360E', { title: '#FFFFFF', subheading: '#FFFFFF', price: '#FF3910' }),
  2: framed('frame-2', '#955FF8', { title: '#FFFFFF', subheading: '#7B46E4', price: '#FFFFFF' }),
  3: framed('frame-3', '#DDBC89', { title: '#E3C89E', subheading: '#1D1914', price: '#E3C89E' }),
  4: {
    under: [art('back-4', 0, 0, 290, 423)],
    goods: [20, 32, 255, 255],
    over: [art('frame-4', 15, 11, 265, 278)],
    title: { ...title, y: 31, color: '#7547A9' },
    subheading: { x: 150, y: 311, size: 13.5, color: '#7547A9' },
    price: { x: 34, y: 312, size: 13, color: '#7547A9', whole: { x: 44, y: 309, size: 24 } },
    name: { x: 105, y: 352, width: 161, lines: 3, color: '#7547A9' },
    qr: [30, 337, 58],
    button: { fill: 'linear-gradient(90deg, #B48DF5, #8A5BDB)', wide: true },
  },
  5: {
    under: [art('back-5', 0, 0, 290, 425.5)],
    goods: [35, 60, 220, 220],
    over: [],
    title: { ...title, color: '#7547A9' },
    subheading: { x: 150, y: 305, size: 13.5, color: '#7547A9' },
    price: { x: 34, y: 306, size: 13, color: '#7547A9', whole: { x: 44, y: 302, size: 24 } },
    name: { x: 105, y: 350, width: 161, lines: 3, color: '#7547A9' },
    qr: [30, 343, 58],
    button: { fill: 'linear-gradient(90deg, #F49AC8, #A88BF5)', wide: true },
  },
  6: {
    under: [art('back-6', 0, 0, 290, 425.5), art('under-6', 35, 80, 220, 220)],
    goods: [40, 85, 210, 210],
    over: [art('frame-6', 35, 80, 220, 220), art('qr-6', 105, 333, 89, 89)],
    title: { ...title, color: '#FFDB9A' },
    subheading: { x: 90, y: 68, size: 13.5, color: '#FFDB9A' },
    price: { x: 34, y: 290, size: 13, color: '#C90018', whole: { x: 47, y: 288, size: 24 } },
    name: { x: 35, y: 312, width: 230, lines: 2, color: '#FFDB9A' },
    qr: [124, 351, 51],
    button: { fill: 'linear-gradient(90deg, #FFE9B8, #F3BF68)', color: '#A30A1F', wide: true },
  },
  7: {
    under: [art('back-7', 0, 0, 290, 425.5)],
    goods: [25, 90, 240, 240],
    over: [art('strip-7', 35, 45, 220, 20)],
    title: { ...title, color: '#000000' },
    subheading: { x: 90, y: 70, size: 13.5, color: '#000000' },
    price: { x: 25, y: 395, size: 13, color: '#000000', whole: { x: 38, y: 392, size: 23 } },
    name: { x: 25, y: 348, width: 150, lines: 2, color: '#000000' },
    qr: [198, 340, 65],
    button: { fill: '#FFD94A', color: '#2A2000', wide: true },
  },
  8: {
    under: [art('back-8', 0, 0, 290, 425.5)],
    goods: [35, 110, 220, 220],
    over: [art('price-8', 35, 300, 128, 33)],
    title: { ...title, color: '#CE4A62' },
    subheading: { x: 90, y: 70, size: 13.5, color: '#CE4A62' },
    price: { x: 34, y: 323, size: 13, color: '#FFFFFF', whole: { x: 48, y: 320, size: 23 } },
    name: { x: 34, y: 365, width: 150, lines: 2, color: '#FFFFFF' },
    qr: [190, 338, 65],
    button: { fill: 'linear-gradient(90deg, #F0788D, #CF4A63)', wide: true },
  },
  9: {
    under: [art('back-9', 0, 0, 290, 425.5), art('under-9', 15, 80, 260, 260)],
    goods: [35, 100, 220, 220],
    over: [art('price-9', 15, 308, 128, 33)],
    title: { ...title, color: '#FFFFFF' },
    subheading: { x: 90, y: 60, size: 13.5, color: '#FFFFFF' },
    price: { x: 34, y: 330, size: 13, color: '#FFFFFF', whole: { x: 48, y: 328, size: 23 } },
    name: { x: 34, y: 378, width: 150, lines: 2, color: '#2973DF' },
    qr: [190, 350, 65],
    button: { fill: 'linear-gradient(90deg, #2973DF, #64AEFF)', wide: true },
  },
}

/** Shops that chose none, or one that the app does not know, get the third. */
export const layoutOf = ({ poster_template_id }: GoodsPosterInfo) => layouts[poster_template_id] ?? layouts[3]
