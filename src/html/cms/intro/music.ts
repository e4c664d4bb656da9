// A quiet tune that goes round and round, played from its notes: there is nothing to load.

/** Keys as on a piano, 69 is the A of 440 Hz: four broken chords. */
const chords = [
  [48, 55, 60, 64, 67, 72],
  [45, 52, 60, 64, 69, 72],
  [41, 53, 57, 60, 65, 69],
  [43, 50, 59, 62, 67, 74],
]
const tune = chords.flatMap((chord) => [0, 2, 3, 4, 5, 4, 3, 1].map((place) => chord[place]!))
/** Seconds from one note to the next, and until a note has faded. */
const BEAT = 0.42
const FADE = 2.4

function pluck(context: AudioContext, key: number, time: number): OscillatorNode {
  const string = new OscillatorNode(context, { frequency: 440 * 2 ** ((key - 69) / 12) })
  const volume = new GainNode(context, { gain: 0 })
  volume.gain.setValueAtTime(0, time)
  volume.gain.linearRampToValueAtTime(0.16, time + 0.02)
  volume.gain.exponentialRampToValueAtTime(0.0001, time + FADE)
  string.connect(volume).connect(context.destination)
  string.start(time)
  string.stop(time + FADE)
  return string
}

function playRound(context: AudioContext, start: number): void {
  const [first] = tune.map((key, place) => pluck(context, key, start + place * BEAT))
  // Early enough for the next one to follow without a gap.
  first!.onended = () => playRound(context, start + tune.length * BEAT)
}

export class Music {
  /** Whether it is to be heard, once it has begun. */
  isOn = true
  private context?: AudioContext

  /** To be called when the user touches the page; only the first time counts. */
  begin(): void {
    if (this.context || !window.AudioContext) return
    this.context = new AudioContext()
    playRound(this.context, 0.1)
    document.addEventListener('visibilitychange', this.follow)
    this.follow()
  }

  toggle(): void {
    this.isOn = !this.isOn
    this.follow()
  }

  /** It is silent while nobody sees the page. */
  private follow = (): void => {
    if (this.isOn && !document.hidden) this.context?.resume()
    else this.context?.suspend()
  }
}
