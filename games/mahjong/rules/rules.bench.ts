/*
 * Times the work on one hand of fourteen tiles, once without wildcards and once with three, under
 * two sets of rules. The rules and hands are built beforehand, so their making is not measured.
 */
import { bench, describe } from "vitest";
import { claims, turnActions } from "./actions";
import MahjongLogic from "./mahjong-logic";
import type { MahjongSeat } from "./seat";
import { tiles } from "./testing";
import { mahjongRules } from "./variants";
import { tingData, waits } from "./waits";

const changsha = mahjongRules(793);
const hongzhong = mahjongRules(301, { can_qi_xiao_dui: 1 });
const plain: MahjongSeat = { cards: tiles("w2344556 b345678 t2"), weaves: [] };
const wild: MahjongSeat = { cards: tiles("w23445 b3568 t29 HZ HZ HZ"), weaves: [] };

describe("a full hand", () => {
  // Dropping the first card leaves thirteen, the size at which a hand waits for a tile.
  bench("waits", () => void waits({ ...plain, cards: plain.cards.slice(1) }, changsha));
  bench("waits with three wildcards", () => void waits({ ...wild, cards: wild.cards.slice(1) }, hongzhong));
  bench("waits after every discard", () => void tingData(plain, changsha));
  bench("waits after every discard with three wildcards", () => void tingData(wild, hongzhong));
  bench(
    "claims on a discard",
    () => void claims({ ...plain, cards: plain.cards.slice(1) }, 5, changsha, { fromPrevious: true }),
  );
  bench("actions at the own turn", () => void turnActions(plain, changsha));
  // The new logic and the copy of the cards are measured along with `match`.
  bench("every reading of a hand with three wildcards", () => {
    const logic = new MahjongLogic();
    logic.data = [...wild.cards];
    logic.match();
  });
});
