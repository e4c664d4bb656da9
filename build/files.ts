// The client's files as the checks read them.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

/** Texts of files by their paths from the project's folder. */
export type Files = Record<string, string>

export function readFiles(root = join(import.meta.dirname, '..')): Files {
  const paths = ['src', 'sandbox'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .filter((path) => /\.(ts|html|css|json)$/.test(path) && !path.endsWith('.test.ts'))
      .map((path) => `${folder}/${path.replaceAll('\\', '/')}`),
  )
  return Object.fromEntries(paths.map((path) => [path, readFileSync(join(root, path), 'utf8')]))
}

/** Tells what is wrong at a place in a file. */
export type Report = (file: string, index: number, message: string) => void

export function* matches(files: Files, names: RegExp, pattern: RegExp) {
  for (const [file, text] of Object.entries(files)) {
    if (!names.test(file)) continue
    for (const match of text.matchAll(pattern)) yield { file, index: match.index, match }
  }
}
