import { expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import { dahuType } from "../../shared/zipai/codes";
import type { ZipaiOffer } from "../../shared/zipai/messages";
import game from "./index";

it("pays groups at once, and asks who has four of them whether they play for the fifth", async () => {
  const town = startServer({ games: [game] });
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  // Ann lays down four groups, keeps a pair, and waits for its third card or for a group.
  const hand = [1, 1, 1, 3, 3, 3, 5, 5, 5, 8, 8, 8, 26, 26];
  town.stack(...hand, 17, 19, 21, 24, 2, 4, 6, 9, 17, 19, 21, 24, 18, 23, 7, 26);
  const birds = { daniao: 1, daniao_type: 2 };
  await town.openRoom([ann, bob], { count_limit: 2, total_ju: 4, zhong_zhuang: 5, ...birds });
  for (const guest of [ann, bob]) guest.say(NetId.C2S_READY, { niu: 0 });

  expect(await ann.hear(NetId.S2C_PHZ_DA_NIAO_NOTIFY)).toMatchObject({ choices: [5, 6, 10] });
  ann.say(NetId.C2S_PHZ_DA_NIAO, { niao_score: 10 });
  bob.say(NetId.C2S_PHZ_DA_NIAO, { niao_score: 5 });
  // Two groups for 2 points, the third for 6 and the fourth for 12.
  expect((await bob.hear(NetId.S2C_PHZ_UPDATA_POINTS)).tempPoints).toEqual([22, -22]);

  await ann.hear(NetId.S2C_PHZ_WU_FU_NOTIFY);
  expect(await bob.hear(NetId.S2C_PHZ_WU_FU_NOTIFY)).toMatchObject({ id: 1 });
  ann.say(NetId.C2S_PHZ_WU_FU, { id: 1, isbj: true });
  expect(await bob.hear(NetId.S2C_PHZ_WU_FU)).toMatchObject({ id: 1 });
  await ann.hear(NetId.S2C_PHZ_OUT_CARD_NOTIFY);
  ann.say(NetId.C2S_PHZ_OUT_CARD, { relevant_card: 7 });

  // Bob draws the card that she waits for.
  const result = await ann.hear(NetId.S2C_PHZ_HU);
  expect(result.result[0].hu_log).toEqual([{ hu_type: dahuType.HU_WU_FU, p_typ: 3, value: 20 }]);
  expect(result.result.map(({ points }: { points: number }) => points)).toEqual([57, -57]);
});

it("tells everybody who was dealt no pair, and who comes back too", async () => {
  const town = startServer({ games: [game] });
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  town.stack(
    1,
    1,
    ...[2, 3, 4, 5, 6, 7, 8, 9, 10, 17, 18, 19],
    ...[1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 17, 18, 19, 20],
  );
  await town.openRoom([ann, bob], { count_limit: 2, total_ju: 4, wu_dui: 1 });
  for (const guest of [ann, bob]) guest.say(NetId.C2S_READY, { niu: 0 });
  expect(await ann.hear(NetId.S2C_PHZ_INIT_CARD)).toMatchObject({ wu_dui: [2] });
  const again = town.guest("ann");
  await again.logIn();
  const reply = again.last(NetId.S2C_PHZ_JOIN_ROOM_AGAIN)!;
  expect([reply.selfInfo, ...reply.othersInfo].map(({ is_wu_dui }) => is_wu_dui)).toEqual([0, 1]);
});

it("shows in replays what everybody could have taken, and tells no player", async () => {
  const town = startServer({ games: [game] });
  const players = (await town.players("ann", "bob", "cat")) as [Guest, ...Guest[]];
  const [ann] = players;
  await town.openRoom(players, { count_limit: 3, total_ju: 1 });
  for (const guest of players) guest.playAlone().say(NetId.C2S_READY, { niu: 0 });
  await ann.hear(NetId.S2C_PHZ_HU);
  expect(players.flatMap(({ heard }) => heard).filter(({ data }) => data?.offers)).toEqual([]);

  const etime = Math.ceil(town.clock.now() / 1000);
  const today = { stime: etime - 3600, etime, pagenum: 1, typ: "0", uid: 100_001 };
  const { logs } = await ann.ask(NetId.C2S_ROOM_LOG, today, NetId.S2C_ROOM_LOG);
  const { log_data_id } = JSON.parse(logs[0].content);
  const round = { log_data_id, round_id: 1 };
  const { oplogs } = await ann.ask(NetId.C2S_ROUND_GAME_LOG, round, NetId.S2C_ROUND_GAME_LOG);
  const offered = oplogs.flatMap(({ offers = [] }: Pick<ZipaiOffer, "offers">) => offers);
  expect(offered.length).toBeGreaterThan(0);
});
