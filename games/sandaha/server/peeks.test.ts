/*
 * Follows the paid look at the bottom through a running server with two guests at a table for
 * gold. `begin` brings them to the first bid, and its `peek` and `left` always speak for Ann. The
 * first case has to run in order: offer, purchase, look, return, and then a request that comes too
 * late.
 */
import { expect, it } from "vitest";
import { NetId, PropNo, SDHSubGame } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import { SDH_Global } from "../rules/sdh-global";
import game from "./index";

const { PROP_MSG_NO_EXCHANGEABLE, PROP_MSG_NO_NOT_AVAILABLE } = SDH_Global;

/** A round for gold, as far as the first bid. */
async function begin(sub_type: number) {
  const town = startServer({ games: [game] });
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  const request = { room_type: -1, game_type: game.mainType, sub_type };
  for (const one of [ann, bob]) one.say(NetId.C2S_ROOM_MATCH, request);
  for (const one of [ann, bob]) await one.hear(NetId.S2C_SDH_JOIN_ROOM);
  for (const one of [ann, bob]) one.say(NetId.C2S_READY);
  await ann.hear(NetId.S2C_SDH_CALL_SCORE);
  const peek = () => ann.ask(NetId.C2S_SDH_USE_PERSPECTIVE, {}, NetId.S2C_SDH_USE_PERSPECTIVE);
  // Reads the count from the latest update that Ann has heard, so it is meaningful only after
  // something has changed it.
  const left = () =>
    ann
      .last(NetId.S2C_USER_PROP_UPDATE)!
      .user_prop_data.find(({ prop_id }: { prop_id: number }) => prop_id === PropNo.ePropKPQ)?.prop_count;
  return { town, ann, bob, peek, left };
}

it("shows the bottom to who has paid for it, once a round, and nobody else", async () => {
  const { town, ann, bob, peek, left } = await begin(SDHSubGame.SDH);
  const { product_id, ...offer } = await peek();
  expect(offer).toMatchObject({ succ: 0, msg_no: PROP_MSG_NO_EXCHANGEABLE, prop_num: 5 });
  expect(offer).not.toHaveProperty("conceal_card");

  // Five are bought and the next peek uses one. The peek after that is free, hence 4 left.
  await ann.ask(NetId.C2S_EXCHANGE, { id: product_id, order: "1" }, NetId.S2C_EXCHANGE);
  const { conceal_card } = await peek();
  expect(conceal_card).toHaveLength(8);
  expect(await peek()).toMatchObject({ succ: 1, conceal_card });
  expect(left()).toBe(4);
  expect(bob.last(NetId.S2C_SDH_USE_PERSPECTIVE)).toBeUndefined();

  // Coming back must restore the cards for Ann, and the other seats mustn't even have the key.
  await ann.logIn();
  const { selfInfo, othersInfo } = await ann.hear(NetId.S2C_SDH_JOIN_ROOM_AGAIN);
  expect(selfInfo.conceal_card).toEqual(conceal_card);
  expect(othersInfo.map((seat: object) => "conceal_card" in seat)).not.toContain(true);

  // Bob asks when the banker has the cards already.
  const banks = () => ann.last(NetId.S2C_SDH_BANKER_INFO);
  // Advice may be missing for whoever isn't asked, so both are tried until a banker is named.
  while (!banks()) {
    for (const one of [ann, bob]) {
      const answer = town.advise(one.name);
      if (answer) one.say(...answer);
    }
    await town.clock.run(500);
  }
  const late = await bob.ask(NetId.C2S_SDH_USE_PERSPECTIVE, {}, NetId.S2C_SDH_USE_PERSPECTIVE);
  expect(late).toMatchObject({ succ: 0, msg_no: PROP_MSG_NO_NOT_AVAILABLE });
});

it("is of no use where the cards aren't shuffled", async () => {
  // The refusal comes before any prop is touched, so no offer is made either.
  const { peek } = await begin(SDHSubGame.SDH_NS);
  expect(await peek()).toMatchObject({ succ: 0, msg_no: PROP_MSG_NO_NOT_AVAILABLE });
});
