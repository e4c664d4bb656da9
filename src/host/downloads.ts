// Files that the installed app fetches, keeps on the device, opens and installs.

/** The states that a download reports, as the app numbers them. */
export const DownloadState = { connected: 2, receiving: 3, finished: 4 } as const

export interface AppDownload {
  readonly state: number
  /** Bytes; `totalSize` is 0 until the server has told it. */
  readonly downloadedSize: number
  readonly totalSize: number
  /** HTTP status of a finished download; 0 when no answer came. */
  readonly status: number
  /** Where a finished download lies; a name that was taken before gets a number. */
  readonly fileName: string
  onStateChange(handler: (download: AppDownload) => void): void
  start(): void
}

export interface AppDownloads {
  /**
   * Prepares a download into `target`; nothing when it can't. A target that ends in "/" is a folder, in which
   * the app names the file as the answer does, with the ending of its kind.
   */
  create(url: string, target?: string): AppDownload | undefined
}

export interface AppFiles {
  /** Shows a file of the device in the viewer for its kind. */
  open(fileName: string): void
  read(fileName: string): Promise<Blob>
}

export interface AppPackages {
  /** Hands a downloaded app package to the device, which asks the user. */
  install(fileName: string): void
}
