import { without } from "../../shared/cards";
import { sortByRank } from "../../shared/poker/cards";
import { rankOf } from "../../shared/poker/ranks";
import type { Play, PlayRules } from "../../shared/poker/rules/turn";
import { type CardLayerData, canPlay, dealGroups, playable } from "./groups";
import { type THLOptions, tongHuaOf } from "./room";

type Room = Pick<THLOptions, "ji_fu_pai">;

/** A play is always a whole group. */
interface GroupPlay extends Play {
  group: CardLayerData;
}

const playOf = (group: CardLayerData): GroupPlay => ({ group, kind: group.type, cards: group.cards });

/** Cards that lie on the table were a group: what they are, nobody has to look up. */
const groupOn = (cards: readonly number[], room: Room): CardLayerData | undefined =>
  dealGroups(cards, tongHuaOf(room))[0];

/** What the shared table and server need to know of the game's plays. */
export const thlRules: PlayRules<Room, GroupPlay> = {
  order: (cards) => sortByRank(cards, rankOf),
  readPlay(cards, room) {
    const group = groupOn(cards, room);
    return group?.cards.length === cards.length ? playOf(group) : undefined;
  },
  judge(cards, { hand, standing, room: rules }) {
    if (cards.length === 0) return "请选择要出的牌";
    const groups = dealGroups(hand, tongHuaOf(rules));
    const group = groups.find((whole) => without(whole.cards, cards)?.length === 0);
    if (!group) return "每次出一整组，不可拆开";
    const last = groupOn(standing, rules);
    if (canPlay(group, last)) return playOf(group);
    return group.type === last!.type ? "牌型大小错误" : "牌型选择错误";
  },
  offersFor: ({ hand, standing, room: rules }) =>
    playable(dealGroups(hand, tongHuaOf(rules)), groupOn(standing, rules)).map(playOf),
};
