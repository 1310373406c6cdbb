export {}

declare module '@/kit/storage' {
  interface StorageKeys {
    /** Personalised recommendations are on. */
    switchVal: boolean
  }
  interface MemoryKeys {
    /** The id that the phone's Apple service gave in this run of the app. */
    appleId: string
  }
}
