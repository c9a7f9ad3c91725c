import { browser } from "./browser";

export { browser };

/** What a player hands on to friends: a few words and a link to the game. */
export interface ShareMessage {
  /** the words */
  des: string;
  /** Stands for `des` where there is none. */
  content?: string;
  /** What the link carries, such as "roomid=123456"; whoever follows it gets it as the launch query. */
  query?: string;
  /** address of a picture, for platforms that fetch it themselves */
  img?: string;
  /** A picture that goes along, such as one that `capture` has taken of the screen. */
  picture?: Blob | null;
}

/**
 * Where the client runs. Everything that differs between a browser, a mini-game and the native apps is asked here,
 * and nowhere else.
 */
export interface Platform {
  readonly kind: "browser" | "wechat" | "android" | "ios";
  /** The phone store that a native build was made for; empty elsewhere. */
  readonly store: string;
  /** How the servers know it, such as "web_mobile". */
  readonly name: string;
  /** Whether the device is Apple's, also in a browser. */
  readonly isIOS: boolean;
  /** The server that the page comes from, such as "https://play.example"; empty in an app. */
  readonly origin: string;

  /** Whether friends can be sent a picture. Elsewhere a share is words and a link. */
  readonly sharesPictures: boolean;

  /** What the link carried that started the client. Told once, so that nobody joins the same room again. */
  getLaunchInfo(): Readonly<Record<string, string>> | null;
  /** True when the text can be pasted now. */
  setClipboardText(text: string): Promise<boolean>;
  /** Opens a page beside the game. */
  openUrl(address: string): void;
  /** Lets the player choose friends. Where that can't be done, the message is on the clipboard: "copied". */
  share(message: ShareMessage): Promise<"asked" | "copied" | "failed">;
  /** From now on the screen stays bright while the game is in front. */
  keepScreenOn(): void;
  restart(): void;
  /** Calls whenever the device has a network again, until what this gives back is called. */
  whenOnline(call: () => void): () => void;
}

let current: Platform = browser;

export const platform = (): Platform => current;

/** Chosen once, before anything starts; tests choose too. */
export function runOn(chosen: Platform): void {
  current = chosen;
}
