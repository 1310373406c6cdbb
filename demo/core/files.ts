/** Uploaded files, kept in memory. */
export function createFiles() {
  const files: File[] = []
  return {
    save: async (file: File) => `/demo/uploads/${files.push(file)}`,
    at: (address: string) => files[Number(address.match(/\/uploads\/(\d+)$/)?.[1]) - 1],
  }
}
