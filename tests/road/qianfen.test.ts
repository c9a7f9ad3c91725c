/*
 * Plays qianfen with two friends who act by themselves while Ann's moves are made through the
 * client. The seeds fix the deal, and with it whether Ann is asked to cut the deck. Both tests
 * join a friend's room, get ready and then look at a single button: the hint, which steps through
 * possible plays, and the cut, which must be done after one tap.
 */
import { expect, it } from "vitest";
import { LoginAPI } from "#client/online/login-api";
import { director } from "#engine";
import qianfen from "#games/qf/server/index";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";
import { isThere } from "./company";

it("begins the hints anew when the player has put all cards down", async () => {
  const road = await startClient({ games: [qianfen], seed: 3 });
  // Ann is created as well, but only bob and cat are kept as guests, since the client itself logs
  // in as her.
  const friends = (await road.server!.players("bob", "cat", "ann")).slice(0, 2) as [Guest, Guest];
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom(friends, { count_limit: 3, is_liu67: 1 }));
  await road.text("准备");
  for (const friend of friends) friend.playAlone();
  await road.tap("OperationBtnManager0/ready");
  const hand = () => director.scene!.need("HandCardManager0", PokerHandCardManager);
  // Either button may come first. Waiting for the hint alone would never end if the deck had to be
  // cut by her before the round could go on.
  await road.clock.until(
    () => isThere("OperationBtnManager0/tishi") || isThere("callButtons/qiepai"),
    "ann has something to do",
  );
  if (isThere("callButtons/qiepai")) await road.tap("callButtons/qiepai");
  const hint = async () => {
    await road.tap("OperationBtnManager0/tishi");
    return hand().getAllCheckHandCard();
  };
  const first = await hint();
  const second = await hint();
  // The second hint has to differ, or the last check could not tell a fresh start from a hint that
  // never moves.
  expect(second).not.toEqual(first);
  // A tap on the cloth, between the portraits.
  const at = director.scene!.toWorld({ x: -300, y: 250 });
  // Touching and letting go at the same point is a tap. It is sent by position because the bare
  // cloth is meant, not a button.
  road.touches.start(1, at);
  road.touches.end(1, at);
  expect(hand().getAllCheckHandCard()).toEqual([]);
  // After two hints, a list that merely went on would give the third. Getting the first again
  // shows that clearing the cards also reset the place in the list.
  expect(await hint()).toEqual(first);
});

it("takes the deck to be cut with the first tap", async () => {
  const road = await startClient({ games: [qianfen], seed: 6 });
  const friends = (await road.server!.players("bob", "cat", "ann")).slice(0, 2) as [Guest, Guest];
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom(friends, { count_limit: 3 }));
  await road.text("准备");
  for (const friend of friends) friend.playAlone();
  await road.tap("OperationBtnManager0/ready");
  await road.tap("callButtons/qiepai");
  // Checked right after the tap, with no time run in between, so a second tap or a confirmation
  // would show up here.
  expect(isThere("callButtons/qiepai")).toBe(false);
});
