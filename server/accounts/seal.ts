import { createHmac, timingSafeEqual } from "node:crypto";

/** Signs texts, each kind for itself, so that one can't stand for another. 96 bits are enough for a signature online. */
export class Seal {
  constructor(
    private readonly key: string,
    private readonly kind: string,
  ) {}

  sign(text: string): string {
    return createHmac("sha256", this.key).update(`${this.kind} ${text}`).digest("hex").slice(0, 24);
  }

  fits(text: string, signature: string): boolean {
    const [given, right] = [Buffer.from(signature), Buffer.from(this.sign(text))];
    return given.length === right.length && timingSafeEqual(given, right);
  }
}
