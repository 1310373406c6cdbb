export {}

declare module '@/kit/storage' {
  interface StorageKeys {
    /** The video search's terms, joined by "-". */
    searchLocal: string
    /** What the find page shows, for the feeds: under the id of its chosen category, or 0. `readCache` parses it. */
    [key: `video_list_category_${string}`]: unknown
  }
}
