import { describe, expect, it, vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI } from "#client/online/hall-api";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { Readiness } from "#client/table/readiness";
import { RoundSummary } from "#client/table/results/round-summary";
import { TotalSummary } from "#client/table/results/total-summary";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { seeded } from "#games/shared/random";
import { decodeReply, type Frame } from "#protocol/codec";
import { RoomType } from "#protocol/const";
import { seeds } from "#server/testing/seeds";
import { allWishes } from "#server/testing/wishes";
import { ahead } from "./ahead";
import { growth } from "./growth";
import { isOnAuto } from "./incidents";
import { clockFault, clockFaults } from "./own-clock";
import { unseenEnds } from "./plays";
import { pops } from "./pops";
import { PACES, playAtRandom } from "./random-player";
import { seen } from "./seen";
import { silence } from "./silence";
import { IN_VAIN, ROUNDS, startTable } from "./table";
import { firstVariants, type Variant, variants } from "./variants";

/** `npm run contract` holds every variant to it, `npm test` each table. */
const isWhole = process.env.CONTRACT === "whole";

/** So long players see what others show them. */
const SHOWN_MS = 4000;
/** Of several presses within this time only the last one counts. */
const PRESS_MS = 500;
/** Who comes back sees what is for so long before a tap counts: it may have been meant for something old. */
const LOOK_MS = 250;
/** Within this time of a round the player puts the game away. */
const MIDDLE_MS = 40_000;
/** Longer than any replay. */
const HOUR_MS = 3_600_000;
/** What only a living table shows: its bars and buttons, who is ready, and whom it waits for. */
const LIVE = /^(lefttop|right|liPai|OperationBtnManager0)|\/(zb|turn|btncontinue|bt_luckyxipai)/;
/** In a replay, the own cards, the last tricks and the game's name may lie elsewhere: others' hands and the bar need room. */
const placeless = (line: string): string =>
  line.replace(/^((?:HandCardManager0|Side0|history|logo).* )-?\d+,-?\d+ /, "$1");

// A whole match with all its cuts takes ten seconds, and longer while others work.
vi.setConfig({ testTimeout: 300_000 });

const hasResult = () => DialogHelper.find(RoundSummary);
/** Where all hands lie open at the end, nothing covers them: the player is only asked for the next round. */
const isRoundOver = () =>
  hasResult() ||
  (GameTable.instance!.room.cur_ju > 0 && director.scene!.find("OperationBtnManager0/ready")?.active);
const hasMatchResult = () => DialogHelper.find(TotalSummary);

/** A match that is broken off before anybody has won anything has no result. */
const hasLeft = () => !GameTable.instance;

const told = (news: readonly Frame[]) =>
  news.map((frame) => JSON.stringify(decodeReply(frame)).slice(0, 300)).join("\n");

/** Files run side by side: each takes its share of the tables. */
const PARTS = 6;

/** Holds a share of the tables to the contract: every sixth one, from this on. */
export const holdTables = (part: number): void => {
  const held = (isWhole ? variants : firstVariants).filter((_, i) => i % PARTS === part);
  describe.each(held.map((variant) => [variant.name, variant] as const))("%s", (_, variant) => hold(variant));
};

function hold(variant: Variant): void {
  const { mainID, sub_type, rooms, table: place } = variant.game;
  const forFriends = rooms.includes(RoomType.srf);
  const kinds = [
    { kind: RoomType.srf, among: "among friends", isOver: hasMatchResult },
    { kind: RoomType.gold, among: "for gold", isOver: hasResult },
  ].filter(({ kind }) => rooms.includes(kind));
  const cases = kinds.flatMap(({ among, ...one }) => seeds.map((seed) => [among, seed, one] as const));

  it.each(cases)("is played %s to the end (%i)", async (_, seed, { kind, isOver }) => {
    const table = await startTable(variant, seed);
    await table.sitDown(kind);
    const { asked, clock, road } = table;
    const faults = [
      unseenEnds(clock),
      pops(clock),
      clockFaults(clock, asked),
      ahead(clock, asked, () => road.server!.tableOf("ann")!.unseen),
    ];
    await table.play(isOver);
    expect(faults.flat()).toEqual([]);
  });

  const wishes = isWhole && forFriends ? allWishes(mainID, sub_type, ROUNDS) : [];
  it.each(wishes.map((request, i) => [i + 1, request] as const))(
    "is played with everything that can be chosen, room %i",
    async (_, request) => {
      const table = await startTable(variant, 1);
      await table.sitWithBob(request);
      await table.road.scene(place.scene);
      const { faults, move } = silence(table);
      await table.play(hasMatchResult, move);
      expect(faults).toEqual([]);
    },
  );

  it.each(cases)("answers for who says nothing, %s (%i)", async (_, seed, { kind, isOver }) => {
    const table = await startTable(variant, seed);
    await table.sitDown(kind);
    const { faults, move } = silence(table);
    await table.play(isOver, move);
    expect(faults).toEqual([]);
  });

  it.each(cases)("looks the same after every lost connection, %s (%i)", async (_, seed, { kind, isOver }) => {
    const table = await startTable(variant, seed);
    const { clock } = table;
    const random = seeded(seed);
    await table.sitDown(kind);
    let before = await table.cut();
    for (;;) {
      const news = await table.nextNews(isOver);
      if (!news.length) break;
      const uncut = await seen(clock);
      const now = await table.cut(true);
      expect(await seen(clock), `Cut after\n${told(news)}`).toEqual(uncut);
      // The same once more, and cut while each message is being shown, or one of them.
      const one = Math.floor(random() * news.length);
      for (const i of isWhole ? news.keys() : [one]) {
        const heard = news.slice(0, i + 1);
        table.hear([...before, ...heard]);
        await clock.run(random() * 1000);
        await table.cut();
        expect(await seen(clock), `Cut during\n${told(heard)}`).toEqual(uncut);
      }
      // What she does now is lost on the way. She does it again, and the next look tells what is left of it.
      await table.playInVain();
      await table.cut();
      before = now;
    }
  });

  it.each(cases)("goes on whatever players do besides, %s (%i)", async (_, seed, { kind, isOver }) => {
    const table = await startTable(variant, seed, { poor: kind === RoomType.gold });
    const { clock } = table;
    const random = seeded(seed);
    await table.sitDown(kind, true);
    for (;;) {
      const isQuiet = random() < 0.8;
      if (!isQuiet) await table.happen();
      const news = await table.nextNews(() => isOver() || hasLeft());
      if (!news.length || hasLeft()) break;
      if (isQuiet || table.hasAnswered) continue;
      await clock.run(SHOWN_MS);
      if (isOnAuto() && GameTable.instance!.endsAutoPlay) GameAPI.autoOperate(false);
      const uncut = await table.look();
      // Without a result, she has only read that it's over.
      if (hasLeft()) break;
      await table.cut();
      expect(await table.look(), `${table.happened.join(", ")}, and then\n${told(news)}`).toEqual(uncut);
    }
  });

  it.each(cases)("is played at random, %s (%i)", (_, seed, { kind }) => playAtRandom(variant, kind, seed));
  it.runIf(isWhole).each(cases)(
    "is played at random in haste and on a slow line, %s (%i)",
    (_, seed, { kind }) => playAtRandom(variant, kind, seed, PACES.hasty),
  );

  const absences = cases.flatMap(([among, seed, one]) =>
    [20, 180].flatMap((seconds) =>
      ["elsewhere", "asleep"].map((where) => [among, seconds, where, seed, one] as const),
    ),
  );
  it.each(absences)(
    "shows the present to who was away, %s, for %i s, %s (%i)",
    async (_, seconds, where, seed, { kind, isOver }) => {
      const table = await startTable(variant, seed);
      const { clock } = table;
      await table.sitDown(kind);
      await table.play(() => !GameTable.instance!.part(Readiness).isBetween);
      const middle = clock.elapsed() + seeded(seed)() * MIDDLE_MS;
      await table.play(() => isOver() || clock.elapsed() > middle);
      expect(await table.lookAway(seconds * 1000, where === "asleep")).toBeGreaterThan(LOOK_MS);
      expect(clockFault(table.asked())).toBeNull();
      // With the match, the room has gone. How it went stays until she has read it.
      if (GameTable.instance!.isFinish || (kind === RoomType.gold && hasResult())) {
        if (kind === RoomType.srf && hasResult()) await table.road.tap("btncontinue");
        expect(isOver()).toBeTruthy();
        return;
      }
      if (isOnAuto() && GameTable.instance!.endsAutoPlay) GameAPI.autoOperate(false);
      const uncut = await table.look();
      await table.cut();
      expect(await table.look()).toEqual(uncut);
    },
  );

  it.each(cases)("is played on by who comes back to it, %s (%i)", async (_, seed, { kind }) => {
    const table = await startTable(variant, seed);
    const { clock } = table;
    await table.sitDown(kind);
    await table.play(() => !GameTable.instance!.part(Readiness).isBetween);
    GameAPI.autoOperate(true);
    await clock.until(isOnAuto, "the server's play");
    await clock.run(PRESS_MS);
    await table.cut();
    expect(isOnAuto()).toBe(!GameTable.instance!.endsAutoPlay);
  });

  it.runIf(forFriends).each(seeds)(
    "is played back to the same end, seen from every seat (%i)",
    async (seed) => {
      const table = await startTable(variant, seed);
      const { road, clock } = table;
      await table.sitDown(RoomType.srf);
      table.dealInVain();
      await table.play(isRoundOver);
      const live = (await seen(clock)).filter((line) => !LIVE.test(line));
      // The seats may have been drawn.
      const ownView = `view${GameTable.instance!.part(Seats).self.chairID - 1}`;
      await table.play(hasMatchResult);
      await road.tap("TotalSummary/content/buttons/back");
      await road.scene("NewHall");
      HallAPI.RoundGameLog(1, 1);
      await road.scene(place.scene);

      // The replay is that of the deal that was played.
      expect(GameTable.instance!.recordInfo!.oplogs.map(({ cmd }) => cmd)).not.toContain(IN_VAIN);

      const left = () => SMessageController.getInstance().getRecordMessageQueneLength();
      const watch = () => clock.until(() => !left(), "the end of the replay", HOUR_MS);
      const goOn = async () => hasResult() && (await road.tap("btncontinue"));
      const views = road.inspector.find("content/more/views").children;
      for (const { name } of views) {
        await road.tap(`views/${name}`);
        await watch();
        const end = await seen(clock);
        const lines = end.map(placeless);
        if (name === ownView) expect(live.filter((line) => !lines.includes(placeless(line)))).toEqual([]);
        await goOn();

        await road.tap("more/reset");
        await road.tap("content/pause");
        while (left() > 1) {
          await road.tap("content/next");
          await clock.run(200);
        }
        await road.tap("content/pause");
        await watch();
        expect(await seen(clock)).toEqual(end);
        await goOn();
      }
    },
  );

  it.runIf(variant === variants[0] || (isWhole && firstVariants.includes(variant)))(
    "leaves nothing behind",
    async () => {
      const table = await startTable(variant, 1);
      await table.sitDown(kinds.at(-1)!.kind);
      /** A gold room may show its result only after many rounds. */
      let rounds = 1;
      const untilResult = async () => {
        await table.play(hasResult);
        rounds = GameTable.instance!.room.cur_ju;
        await table.play(() => !hasResult());
        if (hasMatchResult()) await table.road.tap("TotalSummary/content/buttons/again");
        // What has closed is on its way out.
        await table.clock.run(300);
      };
      await untilResult();
      expect(await growth(untilResult, Math.ceil((isWhole ? 120 : 7) / rounds))).toEqual([]);
    },
    // To count what is left takes long while others work.
    HOUR_MS,
  );
}
