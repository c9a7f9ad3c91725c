/*
 * Works out which props a player can use, lists them for the client and keeps what is worn in step
 * with them. Worn props live as JSON text in the account's `skin`, from slot name to prop number,
 * and a missing slot means the plain one. The ledger decides what is held; changes go through
 * `accounts.alter`, then `sendRecord`.
 */
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode, getPropType, NetId, PROP_NTYPE, PropNo } from "#protocol/const";
import type { Accounts } from "../accounts/accounts";
import { tryTo } from "../log";
import type { Player } from "../player";
import { list, Refusal, record, whole } from "../read";
import type { Requests } from "../requests";
import type { Ledger, Owned } from "./ledger";
import { isMonthCard } from "./month-cards";
import { nameOf, useOf } from "./names";

/** What can be worn, by the names that the client has for it: its kind, and what everybody has. */
const SLOTS: ReadonlyMap<unknown, { kind: PROP_NTYPE; plain: number }> = new Map([
  ["clock", { kind: PROP_NTYPE.PROP_CLOCK, plain: PropNo.ePropClock0 }],
  ["headk", { kind: PROP_NTYPE.PROP_HEAD, plain: PropNo.ePropHead0 }],
  ["cloth", { kind: PROP_NTYPE.PROP_GAMEBG, plain: PropNo.ePropGameBg0 }],
  ["bg", { kind: PROP_NTYPE.PROP_HALLBG, plain: PropNo.ePropHallBg0 }],
]);

/** The props that a player can use. One that is in use at their table counts no more. */
export function goodsOf(ledger: Ledger, { uid, room }: Player): Owned[] {
  const isInUse = ({ prop, mode }: Owned) =>
    mode === EffectiveMode.eCount &&
    room?.table.usedUp.some((used) => used.uid === uid && used.prop === prop);
  // The count is lowered before the filter, so `isValid` judges what is left: 3 with one in use
  // becomes 2, and 1 becomes 0.
  return ledger
    .goodsOf(uid)
    .map((one) => (isInUse(one) ? { ...one, count: one.count - 1 } : one))
    .filter((one) => ledger.isValid(one));
}

/** Tells a player which props they own. */
export function showGoods(ledger: Ledger, player: Player): void {
  // Month cards go before numbering, so ids run from 1 without gaps and are only places in this
  // list. With `until` 1000 and `now` 940, 60 seconds are left; a past end gives 0.
  const user_prop_data = goodsOf(ledger, player)
    .filter(({ prop }) => !isMonthCard(prop))
    .map(
      ({ prop, mode, count, until, since }, i): OwnProp => ({
        id: i + 1,
        prop_id: prop,
        prop_name: nameOf(prop),
        prop_describe: useOf(prop),
        prop_count: mode === EffectiveMode.eCount ? count : 1,
        effective_mode: mode,
        valid_seconds: Math.max(0, until - ledger.now),
        end_date: until,
        create_date: since,
      }),
    );
  player.sendJson(NetId.S2C_USER_PROP_UPDATE, { user_prop_data });
}

/** Takes off what has run out. */
export function undress(accounts: Accounts, player: Player): void {
  const { uid, skin } = player.account;
  if (!skin) return;
  const worn = Object.entries(record(skin));
  const still = worn.filter(([, prop]) => accounts.ledger.holds(uid, prop as number));
  // Entries can only drop out, so equal lengths mean nothing has changed and nothing needs saving
  // or sending.
  if (still.length === worn.length) return;
  tryTo("take off what has run out", () =>
    accounts.alter(uid, { skin: JSON.stringify(Object.fromEntries(still)) }),
  );
  player.sendRecord();
}

export const wardrobeRequests = (accounts: Accounts): Requests => ({
  [NetId.C2S_USER_PROP_UPDATE]: (player) => {
    undress(accounts, player);
    showGoods(accounts.ledger, player);
  },

  /** Puts something on. What is plain is nothing to keep. */
  [NetId.C2S_SET_USER_SKIN]: (player, { data }) => {
    const { uid, skin } = player.account;
    // Changes gather here and are saved after the loop: one refused entry leaves the whole outfit
    // as it was.
    const worn = record(skin || {});
    for (const { name, value } of list(data, SLOTS.size, record)) {
      const slot = SLOTS.get(name);
      const prop = whole(value);
      if (!slot) throw new Refusal();
      // Plain things need no ownership. For others the kind must match too, or an owned clock
      // could go on as `headk`.
      if (prop === 0 || prop === slot.plain) delete worn[name as string];
      else if (getPropType(prop) === slot.kind && accounts.ledger.holds(uid, prop))
        worn[name as string] = prop;
      else throw new Refusal("您还没有这件装扮");
    }
    accounts.alter(uid, { skin: JSON.stringify(worn) });
    player.sendRecord();
  },
});
