/*
 * Checks how the wishes for a new room become options, from a create request sent to a test server
 * down to direct calls of roomParams and readRoomOptions. It covers refused and missing values,
 * kept values of odd types, the lobby's lists of games, and every variant with an option table in
 * the games served.
 */
import { describe, expect, it } from "vitest";
import { optionTableOf } from "#games/option-tables";
import paodekuai from "#games/pdk/server";
import { beginning } from "#games/shared/options/choosing";
import { sentFields } from "#games/shared/options/sending";
import type { Body } from "#protocol/codec";
import { gameFamilies, gameOf, MahjongSubGame, MainIDGame, NetId } from "#protocol/const";
import { TestRoom } from "../../tests/family";
import { highCard } from "../../tests/high-card/server";
import { games } from "../games";
import { startServer } from "../testing/server";
import { allWishes } from "../testing/wishes";
import { readRoomOptions, roomParams } from "./room-options";

/**
 * Returns ann whether or not the room was made, so a test can look for the refusal as well as for
 * CREATED. This is why it uses say and a short run instead of waiting for one certain answer.
 */
async function create(params: Body, request: Body = {}) {
  const { players, clock } = startServer({ games: [highCard] });
  const [ann] = await players("ann");
  // The options travel as a JSON text inside the body. Fields of request lie beside it and, spread
  // last, would replace sub_type or params.
  const body = { sub_type: 1, params: JSON.stringify(params), ...request };
  ann!.say(TestRoom.CREATE, body);
  await clock.run(10);
  return ann!;
}

describe("the options of a new room", () => {
  it("are refused by name where no dialog offers them", async () => {
    const ann = await create({ double: 7 });
    expect(ann.last(NetId.S2C_JOIN_ROOM_RECV)).toMatchObject({ msg: "暂不支持“双倍”" });
    expect(ann.last(TestRoom.CREATED)).toBeUndefined();
  });

  // Zero counts as left open, so a count_limit of 0 gives 4 and a total_ju of 0 gives 1. Numbers
  // may come as texts: "3" gives 3.
  it.each([
    [{}, {}, { count_limit: 4, total_ju: 1 }],
    [{ count_limit: 0 }, { total_ju: 0 }, { count_limit: 4, total_ju: 1 }],
    [{ count_limit: "3", double: 0 }, { total_ju: "4" }, { count_limit: 3, total_ju: 4 }],
  ])("are as usual where %j and %j leave them open", async (params, request, expected) => {
    const { roomInfo } = (await create(params, request)).last(TestRoom.CREATED)!;
    expect(roomInfo).toMatchObject({ ...expected, params: { low_wins: 0, jiesan_type: 0 } });
  });
});

describe("the options of any room", () => {
  const { GT_MA_JIANG, GT_DATONGZI, GT_SAN_DA_HA } = MainIDGame;

  // Each row holds the game, the variant, what was kept and what must come out. For
  // hong_zhong_count "8" becomes 8, while 1e9 and "many" both end at 4.
  it.each([
    [GT_MA_JIANG, MahjongSubGame.HZMJV1, { hong_zhong_count: "8", can_chi: true }, { hong_zhong_count: 8 }],
    [GT_MA_JIANG, MahjongSubGame.HZMJV1, { hong_zhong_count: 1e9 }, { hong_zhong_count: 4 }],
    [GT_MA_JIANG, MahjongSubGame.HZMJV1, { hong_zhong_count: "many" }, { hong_zhong_count: 4 }],
    [GT_MA_JIANG, MahjongSubGame.DTGSJMJ, { points_beishu: "Infinity" }, { points_beishu: 1 }],
    // 四喜 has no 带牌.
    [GT_DATONGZI, 1, { jiFuPai: 5, keDaiPai: 1 }, { jiFuPai: 5, keDaiPai: 0 }],
    // A variant for gold only, which has no table.
    [GT_SAN_DA_HA, 3, { less_6: "1", of_old: {} }, { less_6: 1, tuo_guan: 0 }],
  ])(
    "are numbers that game %i, variant %i knows, whoever has kept %j",
    (mainType, subType, kept, expected) => {
      const params = roomParams(mainType, subType, kept);
      expect(params).toMatchObject(expected);
      expect(Object.values(params).filter((value) => !Number.isFinite(value))).toEqual([]);
      // Reading the result once more must change nothing, so params that have been through
      // roomParams can be passed to it again.
      expect(roomParams(mainType, subType, params)).toEqual(params);
    },
  );
});

it("the lobby offers the games that the server plays, for rooms and for gold", async () => {
  const { players } = startServer({ games: [paodekuai] });
  const [ann] = await players("ann");
  const { allPrivateCfg, allGoldCfg } = ann!.last(NetId.S2C_CHANNEL_ROOM_CNF) as Record<string, Body[]>;
  // Sets ignore order and repeats, since a game may be listed several times. An empty list would
  // still fail.
  for (const listed of [allPrivateCfg!, allGoldCfg!])
    expect(new Set(listed.map(({ mainID }) => mainID))).toEqual(new Set([MainIDGame.GT_PAO_DE_KUAI]));
});

it.each(games)(
  "the room of an untouched dialog can be played, and whatever can be chosen",
  async (served) => {
    const { createRoom, created } = gameFamilies.find(({ mainID }) => mainID === served.mainType)!;
    for (const sub_type of served.subTypes) {
      const table = optionTableOf(gameOf(served.mainType, sub_type)?.subID);
      // A variant without an option table has no dialog to try out.
      if (!table) continue;
      const { players } = startServer({ games: [served] });
      const [ann] = await players("ann");
      // The variant goes out under both names, so that one form of request serves all the
      // families.
      const request = { sub_type, mj_type: sub_type, ...sentFields(table, beginning(table)) };
      expect(await ann!.ask(createRoom, request, created)).toHaveProperty("roomInfo");
      // Nothing is compared here: the test fails if readRoomOptions throws for one of the wishes.
      for (const wish of allWishes(served.mainType, sub_type, 1)) readRoomOptions(served, sub_type, wish);
    }
  },
);
