// The way through the air: what is sent arrives a moment later, in its order.

export class Air {
  private readonly onTheirWay: (() => void)[] = []
  private clearAt = 0

  /** `hop` is how long one way takes. */
  constructor(private readonly hop: number) {}

  /** The radio stands still: nothing arrives until it goes on, then everything at once. */
  standStill(ms: number): void {
    this.clearAt = Date.now() + ms
  }

  carry(arrive: () => void): void {
    this.onTheirWay.push(arrive)
    this.deliverIn(this.hop)
  }

  private deliverIn(ms: number): void {
    setTimeout(() => {
      const still = this.clearAt - Date.now()
      if (still > 0) this.deliverIn(still)
      else this.onTheirWay.shift()!()
    }, ms)
  }
}
