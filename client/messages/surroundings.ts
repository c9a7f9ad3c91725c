import { type Dial, dialServer } from "./w-socket";

/** What the message layer needs of the rest of the client. The start of the program fills it in, once. */
export interface Surroundings {
  /** The game server's address, asked for at every connection. */
  socketAddr: () => string;
  dial: Dial;
  /** Tells the player that the connection is being made again. */
  spinner: { showReconnecting(): void; hideReconnecting(): void };
  /** Where debug logs are kept. */
  files: { readText(path: string): Promise<string>; writeText(path: string, text: string): Promise<void> };
  /** A message's name for the log. The names are big, so they come after the first screen. */
  netIdName: (netId: string) => string | undefined;
}

const texts = new Map<string, string>();

export const surroundings: Surroundings = {
  socketAddr: () => "",
  dial: dialServer,
  spinner: { showReconnecting() {}, hideReconnecting() {} },
  // Until the page is closed.
  files: {
    readText: async (path) => texts.get(path) ?? "",
    writeText: async (path, text) => void texts.set(path, text),
  },
  netIdName: () => undefined,
};
