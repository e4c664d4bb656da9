// Paying from the installed app.

export interface PaymentChannel {
  /** "wxpay" is WeChat Pay. */
  readonly id: string
  readonly description: string
  readonly serviceReady: boolean
}

export interface AppPayment {
  channels(): Promise<PaymentChannel[]>
  /** Takes the payment request as the server made it; rejects when it isn't paid, with `code` -2 when the payer gave up. */
  request(channel: PaymentChannel, payJson: unknown): Promise<void>
}
