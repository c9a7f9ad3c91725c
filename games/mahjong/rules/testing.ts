import type { Weave } from "./melds";
import { MahjongOperationType } from "./operations";
import { MahjongTileCode } from "./tiles";

const SUITS = { w: 0, b: 16, t: 32 };

/** Tiles from a short text, for tests: "w123 b55 HZ F1" is 1, 2, 3 of characters, two 5 of dots, red dragon, east. */
export const tiles = (text: string): number[] =>
  text
    .split(" ")
    .filter(Boolean)
    .flatMap((word) =>
      word in MahjongTileCode
        ? MahjongTileCode[word as keyof typeof MahjongTileCode]
        : [...word.slice(1)].map((rank) => SUITS[word[0] as keyof typeof SUITS] + Number(rank)),
    );

/** Melds from short texts: "WIK_PENG w5" is a peng of 5 of characters. */
export const melds = (...texts: string[]): Weave[] =>
  texts.map((text) => {
    const [kind, tile] = text.split(" ") as [keyof typeof MahjongOperationType, string];
    return { weaveKind: MahjongOperationType[kind], centerCard: tiles(tile)[0]!, provider_id: 1 };
  });
