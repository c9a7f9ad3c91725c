import type { AppFiles } from "#client/update/app";
import { answered } from "../patience";

/** The app around the client, which knows methods by name. They take a text and give one back. */
export interface NativeApp {
  call(method: string, text: string): string;
  /** Where it keeps files that take the place of its own, and the newest patch that its package contains. */
  files?: AppFiles;
  born?: number;
}

/** What the app says by functions of its own, and not as a reply to a method. */
const CALLBACKS = ["ApplePayCallback", "AppleLoginCallback", "AppleLog", "VivOTransSuc"] as const;

/** Talks with the app. What it says is only ever text: nothing is credited on its word. */
export class Bridge {
  #waiting = new Map<string, (text: string) => void>();
  #listeners = new Map<string, (text: string) => void>();

  constructor(private readonly app: NativeApp) {}

  /** What the app answers at once. */
  now(method: string, text = ""): string {
    return this.app.call(method, text) || "";
  }

  /** What it says later, to this method or under another name. Without a word from it, that is nothing. */
  async later(method: string, text = "", under = method, seconds?: number): Promise<string> {
    const reply = new Promise<string>((resolve) => {
      this.#waiting.get(under)?.("");
      this.#waiting.set(under, resolve);
    });
    this.now(method, text);
    return answered(reply, "", seconds);
  }

  /** Hears what the app says under a name without having been asked. */
  always(name: string, heard: (text: string) => void): void {
    this.#listeners.set(name, heard);
  }

  hear(name: string, said: unknown): void {
    const heard = this.#waiting.get(name) ?? this.#listeners.get(name);
    this.#waiting.delete(name);
    heard?.(typeof said === "string" ? said : "");
  }

  /** Gives the app the functions that it calls. They are there in apps only: a page has none that others could call. */
  install(global: Record<string, unknown>): void {
    global.NativeCallback = (method: unknown, text: unknown) => this.hear(String(method), text);
    for (const name of CALLBACKS) global[name] = (text: unknown) => this.hear(name, text);
  }
}
