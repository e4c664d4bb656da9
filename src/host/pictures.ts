// Pictures from the installed app's camera and album. Both give the names of files that `files.read` opens.

export interface AppPictures {
  /** Nothing when the user leaves the camera without a picture. */
  take(): Promise<string | undefined>
  /** Empty when the user leaves the album. */
  pick(options: { multiple: boolean }): Promise<string[]>
}
