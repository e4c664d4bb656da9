// Measures what the client promises about speed. A further figure is a file here that exports `figures`.
import { type Figure, makeStage } from './stage'

const files = import.meta.glob<{ figures: Figure[] }>(['./*.ts', '!./index.ts', '!./stage.ts'], {
  eager: true,
})

/** Measures the figures whose names hold one of the words, all without any; tells whether they keep their budgets. */
export async function bench(words: string[]): Promise<boolean> {
  const wanted = Object.values(files)
    .flatMap(({ figures }) => figures)
    .filter(({ name }) => !words.length || words.some((word) => name.includes(word)))
  const width = Math.max(...wanted.map(({ name }) => name.length))
  const stage = await makeStage()
  let allKept = true
  console.log(`${''.padEnd(width)}  measured  at most`)
  for (const { name, budget, measure } of wanted) {
    const value = await measure(stage)
    const kept = value <= budget
    allKept &&= kept
    const numbers = [value.toFixed(2).padStart(8), budget.toFixed(2).padStart(7)]
    console.log([name.padEnd(width), ...numbers, kept ? 'ok' : 'TOO MUCH'].join('  '))
  }
  await stage.close()
  return allKept
}
