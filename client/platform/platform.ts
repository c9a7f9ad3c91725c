/**
 * Where the client runs. Everything that differs between a browser, a mini-game and the native apps is asked here,
 * and nowhere else.
 */
export interface Platform {
  readonly kind: "browser" | "wechat" | "android" | "ios";
  /** The phone store that a native build was made for; empty elsewhere. */
  readonly store: string;
}

/** The client's own page on a phone or a desktop. */
export const browser: Platform = { kind: "browser", store: "" };

let current = browser;

export const platform = (): Platform => current;

/** Chosen once, before anything starts; tests choose too. */
export function runOn(chosen: Platform): void {
  current = chosen;
}
