/*
 * Leads a bbtz table through the questions before play, with the whole client as ann and two
 * guests, bob and cat, who talk to the server directly. Both tests open a room for three, stack
 * the deck so that ann's hand is known, and then go on in the order bob, ann, cat. Waiting for a
 * text on ann's screen before the next step keeps that order.
 */
import { expect, it } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { LoginAPI } from "#client/online/login-api";
import { GameTable } from "#client/table/game-table";
import { Button, director } from "#engine";
import { deck, JOKER } from "#games/bbtz/rules/room";
import bbtz from "#games/bbtz/server/index";
import type { BBTZGameTable } from "#games/bbtz/table/bbtz-game-table";
import { without } from "#games/shared/cards";
import { cardsOf } from "#games/shared/poker/notation";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";

/** A long straight in hearts, and a 10 and a king that lack its 5. */
const HAND = cardsOf("♥10 ♥9 ♥8 ♥7 ♥6 ♥5 ♣2 ♦2 ♠A ♦A ♠K ♠J ♦J ♣10 ♣4 ♠3 ♣3 ♦3");

it("lets the player answer, wait for the others, and sort the hand in three ways", async () => {
  const road = await startClient({ games: [bbtz] });
  const [bob, cat] = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest, Guest];
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom([bob, cat], { count_limit: 3, canHummer: 0 }));
  await road.text("准备");
  // Bob has the joker, and ann leads.
  road.server!.stack(JOKER, ...without(deck, [JOKER, ...HAND])!, ...HAND);
  for (const friend of [bob, cat]) friend.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await road.text("等待 bob 选择开枪或投降");
  bob.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: 2 });
  await road.tap("OperationBtnManager0/陡");
  await road.text("等待 cat 选择陡或不陡");
  // Ann has the third chair, after bob and cat, and her 陡 reaches the others as 2. This looks only
  // at what bob has already received, so the wait for cat's turn must come first.
  expect(bob.last(NetId.S2C_TIANZHA_NOTIFY_DOU_DAO)).toMatchObject({ index: 3, isDouDao: 2 });

  const hand = () => director.scene!.need("HandCardManager0", PokerHandCardManager).data;
  const sort = async () => {
    await road.tap("liPai");
    await road.clock.run(600);
    return hand();
  };
  expect(hand()).toEqual(HAND);
  // One combination more, with the end of the straight.
  expect((await sort()).slice(0, 8)).toEqual(cardsOf("♥10 ♥9 ♥8 ♥7 ♥6 ♥5 ♣10 ♠K"));
  expect((await sort()).slice(0, 6)).toEqual(cardsOf("♣2 ♦2 ♠A ♦A ♠K ♠J"));
  // The first tap counts. The second follows without the 600 ms that sort lets pass after its own,
  // and gets the notice instead.
  await road.tap("liPai");
  await road.tap("liPai");
  await road.text("点击过于频繁");
  const sorted = await sort();
  // Whoever comes back finds the cards as they lay.
  SMessageController.getInstance().socket?.close();
  await road.clock.run(2000);
  expect(hand()).toEqual(sorted);
});

it("says what the room forbids of a play that others allow", async () => {
  const road = await startClient({ games: [bbtz] });
  const [bob, cat] = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest, Guest];
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom([bob, cat], { count_limit: 3, canHummer: 0, siDai: 1 }));
  await road.text("准备");
  const nines = cardsOf("♠9 ♥9 ♣9 ♦9 ♣5 ♦6");
  const dealt = [...nines, ...cardsOf("♠3 ♣3 ♦3 ♥4 ♠4 ♣7 ♥7 ♣J ♦J ♥Q ♠Q ♣K")];
  // Ann's cards are dealt from the end of the stack. A hand has 18, here the six of nines and
  // twelve more; with another count she would not hold exactly what is written here.
  road.server!.stack(JOKER, ...without(deck, [JOKER, ...dealt])!, ...dealt);
  for (const friend of [bob, cat]) friend.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await road.text("等待 bob 选择开枪或投降");
  bob.say(NetId.C2S_TIANZHA_CAL_BANKER, { isShoot: 2 });
  await road.tap("OperationBtnManager0/不陡");
  await road.text("等待 cat 选择陡或不陡");
  cat.say(NetId.C2S_TIANZHA_NOTIFY_DOU_DAO, { isDouDao: 1 });
  await road.text("出牌");

  const { hand } = GameTable.instance as BBTZGameTable;
  const isLit = (cards: readonly number[]) => {
    hand.selected.emit(hand.setCheckHandCards(cards));
    return director.scene!.need("OperationBtnManager0/chupai", Button).interactable;
  };
  expect(isLit(cardsOf("♠9 ♣5"))).toBe(false);
  // Four nines with two other cards light the button, although siDai is 1 and the refusal below
  // allows one. This check must come last, because it leaves the nines selected for the tap.
  expect(isLit(nines)).toBe(true);
  await road.tap("OperationBtnManager0/chupai");
  await road.text("四张最多带1张");
});
