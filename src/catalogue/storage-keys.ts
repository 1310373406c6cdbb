declare module '@/kit/storage' {
  interface StorageKeys {
    /** The category page's advert as the server sent it, until its goods list opens. */
    page: unknown
    /** A `CategoryPath`, by the id of its second-level category. */
    [path: `dog${number}`]: unknown
    /** False while the hot words are hidden. */
    showHotSearh: boolean
    /** True for the grid of similar goods, false for the list. */
    similarTemplate: boolean
    collectTemplate: 'list' | 'grid' | 'cate'
  }
}

export {}
