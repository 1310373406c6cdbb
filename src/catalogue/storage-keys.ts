declare module '@/kit/storage' {
  interface StorageKeys {
    /** The category page's advert as the server sent it, until its goods list opens. */
    page: unknown
  }
}

export {}
