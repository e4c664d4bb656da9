/** For the keys of fields' texts: `lblCertNo` is that of `certNo`. */
export const capital = (name: string): string => name[0]!.toUpperCase() + name.slice(1)
