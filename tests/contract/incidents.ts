import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { HappyPack } from "#client/hall/packs/packs";
import { ReliefFund } from "#client/hall/welfare/relief-fund";
import { AutoPlay } from "#client/table/auto-play";
import { Dismiss } from "#client/table/dismiss";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import type { Random } from "#games/shared/random";
import { ChatType, NetId, PropNo } from "#protocol/const";
import type { Guest } from "#server/testing/guest";

/** Ann is the player with the whole client. Bob comes back on a new device. */
export interface Company {
  bob: Guest;
  cat: Guest;
  loseBob(): void;
}

/** Messages that tell nothing of the game. */
export const BESIDES: ReadonlySet<string> = new Set([
  NetId.S2C_ROOM_CHAT,
  NetId.S2C_AUTO_OPERATE,
  NetId.S2C_IN_LINE,
  NetId.S2C_OUT_LINE,
  NetId.S2C_APPLY_JIESAN,
  NetId.S2C_APPLY_JIESAN_AGREE,
  NetId.S2C_JOIN_ROOM_RECV,
  // What trying one's luck has cost, and what is left for it.
  NetId.S2C_LOAD_USER_DATA,
  NetId.S2C_USER_PROP_UPDATE,
]);

type Incident = (company: Company, random: Random) => unknown;

const chairOf = (name: string): number =>
  [...GameTable.instance!.part(Seats).playerData.values()].find(({ nick }) => nick === name)?.chairID ?? 0;
const prop = (motion: number, to?: number) => JSON.stringify({ to, motion });
/** The cover over her cards. It goes when there is something to read. */
export const isOnAuto = () => GameTable.instance!.node.need("TuoGuan").active;

/** What players do at a table besides playing. The server may refuse any of it. */
const incidents: Readonly<Record<string, Incident>> = {
  "bob says a phrase": ({ bob }) =>
    bob.say(NetId.C2S_ROOM_CHAT, { msg_type: ChatType.Words, msg_value: "3" }),
  "bob shows a face": ({ bob }) =>
    bob.say(NetId.C2S_ROOM_CHAT, { msg_type: ChatType.Emoji, msg_value: "16" }),
  "bob throws something at ann": ({ bob }) =>
    bob.say(NetId.C2S_ROOM_CHAT, { msg_type: ChatType.Prop, msg_value: prop(1, chairOf("ann")) }),
  "ann throws something at bob": () =>
    chairOf("bob") && GameAPI.roomChat(ChatType.Prop, prop(4, chairOf("bob"))),
  "ann tries her luck": () => GameAPI.roomChat(ChatType.Prop, prop(PropNo.ePorppray1)),
  // Most often too late: the next round has begun.
  "ann has the cards shuffled": () =>
    GameTable.instance!.room.cur_ju > 0 && GameAPI.roomChat(ChatType.Prop, prop(PropNo.ePropXiPai)),
  "ann goes on auto-play": () => GameTable.instance!.part(AutoPlay).isOffered && GameAPI.autoOperate(true),
  "bob goes on auto-play": ({ bob }) => bob.say(NetId.C2S_AUTO_OPERATE, { status: 1 }),
  "bob loses the connection": ({ loseBob }) => loseBob(),
  "bob wants to leave": ({ bob }) => bob.say(NetId.C2S_LEAVE_ROOM),
  "cat comes in": ({ cat }) => cat.say(NetId.C2S_JOIN_ROOM, { room_id: GameTable.instance!.room.room_id }),
  "cat leaves": ({ cat }) => cat.say(NetId.C2S_LEAVE_ROOM),
};

/** One of them happens. Gives its name, for who wants to know what went before a failure. */
export async function happen(company: Company, random: Random): Promise<string> {
  const names = Object.keys(incidents);
  const name = names[Math.floor(random() * names.length)]!;
  await incidents[name]!(company, random);
  return name;
}

/** What ann reads once: it doesn't come again to who comes back. */
export const told = (): { close(): void } | null => {
  const vote = DialogHelper.find(Dismiss);
  return (vote?.sure?.active && vote) || DialogHelper.find(ReliefFund) || DialogHelper.find(HappyPack);
};

/** What keeps ann from playing: a vote, or the server that plays for her. False when nothing does. */
export function attend({ bob }: Company, random: Random): boolean {
  const dialog = told();
  if (dialog) {
    dialog.close();
    return true;
  }
  if (DialogHelper.find(Dismiss)) {
    // Most players go on.
    const agrees = () => Number(random() < 0.3);
    bob.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: agrees() });
    GameAPI.applyJieSanAgree(agrees() === 1);
  } else if (!isOnAuto()) return false;
  else if (random() < 0.1) GameAPI.autoOperate(false);
  return true;
}
