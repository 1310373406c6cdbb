declare module '@/kit/storage' {
  interface StorageKeys {
    /** The subsidy's rules as HTML, on their way to the rules page. */
    subsidycontent: string
  }
}

export {}
