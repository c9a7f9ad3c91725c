export interface Edition {
  /** how the server knows it */
  game: string;
  /** on the launch screen in brush strokes */
  title: string;
  /** which games stand in the middle of the lobby */
  hall: "sdh" | "phz" | "eqw";
}

/** The client is published under several names, each with its own favourite game. */
export const editions = {
  otsdh: { game: "ostrel_sdh", title: "澄舟三打哈", hall: "sdh" },
  otphz: { game: "ostrel_phz", title: "澄舟跑胡子", hall: "phz" },
  otcsmj: { game: "ostrel_csmj", title: "澄舟长沙麻将", hall: "sdh" },
  otzp: { game: "ostrel_zp", title: "澄舟字牌", hall: "phz" },
  otpdk: { game: "ostrel_pdk", title: "澄舟跑得快", hall: "sdh" },
  oteqw: { game: "ostrel_eqw", title: "澄舟二七王", hall: "eqw" },
  otphzhj: { game: "ostrel_phzhj", title: "澄舟跑胡子合集", hall: "phz" },
} as const satisfies Record<string, Edition>;

export type EditionKey = keyof typeof editions;

/** What is built when nobody names an edition. */
export const usualEdition: EditionKey = "otzp";

/** The one that client and server were built as, by a variable of the shell or of a file `.env.local`. Tools have none. */
export const builtEdition = (import.meta.env?.VITE_EDITION ?? usualEdition) as EditionKey;

/** What the game is called. */
export const gameTitle = editions[builtEdition].title;
