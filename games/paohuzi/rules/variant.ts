import type { FamilyParamsOf } from "../../shared/options/table";
import type { CardGroupType } from "../../shared/zipai/codes";
import type { OfferedCard, ZipaiCall, ZipaiSeat } from "../../shared/zipai/seat";
import type ahphz from "../options/ahphz";
import type bopi from "../options/bopi";
import type cdphz from "../options/cdphz";
import type czzp from "../options/czzp";
import type fpf from "../options/fpf";
import type hhhgw from "../options/hhhgw";
import type hylhq from "../options/hylhq";
import type hyshk from "../options/hyshk";
import type lyzp from "../options/lyzp";
import type yjghz from "../options/yjghz";
import type yywhz from "../options/yywhz";
import type { Scoring } from "./scoring";

/** The options of a room: those of its variant's table. Whatever is missing counts as 0. */
export type Params = FamilyParamsOf<
  | typeof ahphz
  | typeof bopi
  | typeof cdphz
  | typeof czzp
  | typeof fpf
  | typeof hhhgw
  | typeof hylhq
  | typeof hyshk
  | typeof lyzp
  | typeof yjghz
  | typeof yywhz
>;

/** What a variant decides about a room; the rest is as usual. */
export interface Variant {
  /** Cards for each player, if not twenty. */
  readonly hand?: number;
  /** Four players all play, with fewer cards. Otherwise one of them rests. */
  readonly allPlay?: boolean;
  /** 数醒: who rests has a part in the win. */
  readonly restingShares?: boolean;
  /** 亮张: the banker's last card, which everybody sees, can be won by all. Elsewhere players may agree on that. */
  readonly sharesHostCard?: boolean;
  /** 放炮: cards that others play can be won. Otherwise only with a pao. */
  readonly winsPlayed?: boolean;
  /** 有胡必胡, or 放炮必胡 for played cards only. */
  readonly mustWin?: "always" | "played" | false;
  /** Calls that the room doesn't allow. */
  readonly forbids?: (call: ZipaiCall, seat: ZipaiSeat, offered: OfferedCard) => boolean;
  /** Groups of these kinds lie face down until the end. */
  readonly hides?: (typ: CardGroupType) => boolean;
  /** 天胡不单歪: a hand that has waited since the deal isn't changed by a wei. */
  readonly keepsWaiting?: boolean;
  /** Who lets a peng go by may take the next one. */
  readonly forgetsPeng?: boolean;
  /** 放炮双倍: who has played the winning card pays double. */
  readonly doublesPlayed?: boolean;
  /** 黄番: after a round that nobody has won the next one counts double; 黄上黄: double again for each. */
  readonly drawnFan?: "once" | "each" | false;
  /** 爬坡: who wins twice in a row wins double the second time. */
  readonly climbs?: boolean;
  /** 提 and 龙: groups that the others pay at once, each so much. */
  readonly pays?: Partial<Record<CardGroupType, number>>;
  /** 带醒: a card is turned up after the win (1), or the winning one counts (2). */
  readonly xing?: number | undefined;
  /** 飘: points that everybody may bet on each round. */
  readonly piao?: number | undefined;
  /** 打鸟: points that everybody may bet on the match. */
  readonly bird?: number | undefined;
  /** The match ends when somebody has won so many hu-xi, or so many points. */
  readonly lastXi?: number | undefined;
  readonly lastPoints?: number | undefined;
  readonly scoring: Omit<Scoring, "minXi">;
}
