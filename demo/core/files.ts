/** Uploaded files, kept in memory. */
export function createFiles() {
  // An address holds the file's position counted from 1 (`/demo/uploads/1` is index 0), so
  // removing or reordering entries would break addresses already handed out.
  const files: File[] = []
  return {
    save: async (file: File) => `/demo/uploads/${files.push(file)}${file.type.startsWith('video/') ? '.mp4' : ''}`,
    at: (address: string) => files[Number(address.match(/\/uploads\/(\d+)(?:\.mp4)?$/)?.[1]) - 1],
  }
}
