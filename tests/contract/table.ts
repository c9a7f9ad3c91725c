import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { browser } from "#client/platform/platform";
import { GameTable } from "#client/table/game-table";
import { OperationName } from "#client/table/operation-name";
import { RoundSummary } from "#client/table/results/round-summary";
import { Arrival, Button, director } from "#engine";
import { FRAME_MS } from "#engine/core/clock";
import { VirtualClock } from "#engine/core/virtual-clock";
import { seeded } from "#games/shared/random";
import { decodeReply, encodeReply, type Frame } from "#protocol/codec";
import type { Connection } from "#protocol/connection";
import { NetId, RoomType } from "#protocol/const";
import type { Question } from "#server/game";
import type { Guest } from "#server/testing/guest";
import { DRIFT_MS } from "#server/testing/server";
import { wish } from "#server/testing/wishes";
import { startClient } from "../road/client";
import { attend, BESIDES, type Company, happen, told } from "./incidents";
import { isStill, seen } from "./seen";
import type { Variant } from "./variants";

/** How often the player looks whether there is something to do. */
const LOOK_MS = 200;
/** Something has to happen within this time. The longest matches by the clock take twenty minutes. */
const PATIENCE_MS = 1_500_000;
/** As many as it takes to see what is left of one in the next. */
export const ROUNDS = 2;

/** Less gold than this can be lost at once. */
const POOR = 400;
/** So long bob may be away: longer than most turns. */
const AWAY_MS = 30_000;
const CLOSING_MS = 300;
/** Who comes back to the game sees after so long what is, and can play. */
const RETURN_MS = 3000;

/** Stands in a round's record for what was told of cards that were dealt in vain. */
export const IN_VAIN = NetId.S2C_HEARTBEAT;

const ROW = "OperationBtnManager0";
/** What leads nowhere, or takes longer than a move. */
const NO_MOVES: readonly string[] = [OperationName.INVITE, OperationName.SHUFFLE];

const idOf = (frame: Frame): string => decodeReply(frame).netId;

/**
 * Ann has logged in and plays one game, with the whole client. The server has a time of its own, which can stand still:
 * then nothing happens at the table but what she does.
 */
export async function startTable(
  { game, server }: Variant,
  seed: number,
  { poor = false, host = browser, way = 0 } = {},
) {
  const time = new VirtualClock();
  time.drift = DRIFT_MS;
  const road = await startClient({ games: [server], clock: time, seed, host, way });
  const { clock } = road;
  const random = seeded(seed);
  const controller = SMessageController.getInstance();
  const [first, cat] = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest];
  const company: Company = {
    bob: first,
    cat,
    loseBob() {
      company.bob.line.close();
      time.after(random() * AWAY_MS, () => {
        company.bob = guest("bob");
        const account = { account: "bob", password: "secret", token: "", channel: "" };
        company.bob.say(NetId.C2S_LOGIN, { ...account, lon: 0, lat: 0 });
        company.bob.playAlone();
      });
    },
  };
  /** What has happened at the table besides the game. */
  const happened: string[] = [];
  /** She has answered past her buttons: they don't know until the game goes on. */
  let hasAnswered = false;

  /** What ann has heard since somebody asked for news, and the server's end of her line. */
  let news: Frame[] = [];
  let line: Connection;
  let waitsForNews = false;
  clock.every(FRAME_MS, () => {
    if (!waitsForNews || !news.length) time.advance(FRAME_MS);
  });
  /** Only what ann hears is news. */
  let isAnns = true;
  function guest(name: string): Guest {
    isAnns = false;
    const one = road.server!.guest(name);
    isAnns = true;
    return one;
  }
  /** Listens to what the server says to ann. */
  function listen(): void {
    const { server } = road.server!;
    const { accept } = server;
    server.accept = (connection) => {
      if (!isAnns) return accept(connection);
      line = connection;
      const send = connection.send.bind(connection);
      connection.send = (frame) => {
        const id = idOf(frame);
        if (id !== NetId.S2C_HEARTBEAT) news.push(frame);
        if (id !== NetId.S2C_HEARTBEAT && !BESIDES.has(id)) hasAnswered = false;
        send(frame);
      };
      accept(connection);
    };
  }
  listen();
  if (poor) {
    // Enough for a round or two. Whoever is here already has to look again.
    road.server!.database.run`UPDATE accounts SET gold = ${Math.floor(random() * POOR)}`;
    company.bob = guest("bob");
    await company.bob.logIn();
  }
  await road.logIn("ann");

  const isNew = () => director.scene!.componentsBelow(Arrival).length > 0;

  /** She has meant what she is asked about once more. False when there is no question. */
  function confirm(): boolean {
    const { front } = DialogHelper;
    if (!(front instanceof TextDialog)) return false;
    // She reads it first.
    if (isNew()) return true;
    if (front.node.need("content/ly/left").active) road.inspector.tap("TextDialog/content/ly/left");
    else front.close();
    return true;
  }

  /** Presses one of the moves that are offered; false when there is none. */
  function press(): boolean {
    if (confirm()) return true;
    // What has only just come gets its place on the screen.
    director.frame(0);
    const moves = director
      .scene!.need(ROW)
      .children.filter((node) => node.active && node.getComponent(Button) && !NO_MOVES.includes(node.name));
    if (moves.length) road.inspector.tap(`${ROW}/${moves[Math.floor(random() * moves.length)]!.name}`);
    return moves.length > 0;
  }

  /** Does what comes next, by its button if there is one. */
  function act(): void {
    // She looks at it first.
    if (isNew()) return;
    if (controller.isIdle && (happened.length || told()) && attend(company, random)) return;
    const answer = controller.isIdle && road.server!.advise("ann");
    if (!answer) return;
    const [id, body] = answer;
    if (id === NetId.C2S_READY) {
      if (DialogHelper.front instanceof RoundSummary) road.inspector.tap("btncontinue");
      // Where friends choose teams first, the server finds a place for who is ready.
      else if (!DialogHelper.front && !press()) LoginAPI.sendMsg(id, body);
    } else if ((random() < 0.5 && !(DialogHelper.front instanceof TextDialog)) || !press()) {
      LoginAPI.sendMsg(id, body);
      hasAnswered = true;
    }
  }

  /** Bob opens a room, this one or any, and ann has the second chair. */
  async function sitWithBob(request = wish(game.mainID, game.sub_type, ROUNDS, random)): Promise<void> {
    const { createRoom, created } = game.family;
    const { roomInfo } = await company.bob.ask(createRoom, request, created);
    LoginAPI.joinRoom(roomInfo.room_id);
    company.bob.playAlone();
  }

  /** Plays on until something holds. */
  async function play(reached: () => unknown, move: () => unknown = act): Promise<void> {
    const end = clock.elapsed() + PATIENCE_MS;
    while (!reached()) {
      if (clock.elapsed() > end)
        throw new Error(`Not reached: ${reached}\n${happened.join(", ")}\n${road.inspector.tree()}`);
      await move();
      await clock.run(LOOK_MS);
    }
  }

  /** Bob and cat come back at once. */
  async function startServerAgain(): Promise<void> {
    road.stopServer();
    road.restartServer();
    for (const name of ["bob", "cat"] as const) company[name] = guest(name);
    await Promise.all([company.bob.logIn(), company.cat.logIn()]);
    news = [];
    listen();
  }

  /** Nothing happens at the table any more, until `goOn`. */
  function standStill(): void {
    waitsForNews = true;
    news = [encodeReply(NetId.S2C_HEARTBEAT)];
  }

  return {
    road,
    clock,
    time,
    company,
    play,
    act,
    confirm,
    guest,
    startServerAgain,

    sitWithBob,

    /** Among friends and bots, or for gold, where bob may ask for the same game. */
    async sitDown(kind: RoomType, withBob = false): Promise<void> {
      if (withBob) cat.playAlone();
      if (kind === RoomType.gold && withBob) {
        const { mainID: game_type, sub_type } = game;
        company.bob.say(NetId.C2S_ROOM_MATCH, { room_type: RoomMatch.QUICK, game_type, sub_type });
        company.bob.playAlone();
      }
      if (kind === RoomType.gold) HallAPI.roomMatch(RoomMatch.QUICK, game.mainID, game.sub_type);
      else await sitWithBob();
      await road.scene(game.table.scene);
    },

    /** The record of the first round begins with cards that were dealt in vain. */
    dealInVain(): void {
      const room = road.server!.tableOf("ann")!;
      const { play } = room;
      const deal = play.deal.bind(play);
      play.deal = () => {
        play.deal = deal;
        room.record();
        room.note(IN_VAIN, {});
        deal();
      };
    },

    /** Somebody does something besides playing. */
    async happen(): Promise<string> {
      const name = await happen(company, random);
      happened.push(name);
      return name;
    },
    happened,
    /** All that ann sees when she has read what comes only once. */
    async look(): Promise<readonly string[]> {
      let lines = await seen(clock);
      // A question about what she has just pressed is forgotten, too.
      const read = () => told() ?? DialogHelper.find(TextDialog);
      for (let dialog = read(); dialog; dialog = read()) {
        dialog.close();
        await clock.run(CLOSING_MS);
        lines = await seen(clock);
      }
      // The server's time has stood still, and hers has not. What the hint button has said is said once.
      return lines.filter((line) => !/TimeClock|队友最大，可以不出/.test(line));
    },

    /** Plays on until the server says something, and stops its time. Gives what came together; nothing at the end. */
    async nextNews(isOver: () => unknown): Promise<readonly Frame[]> {
      news = [];
      waitsForNews = true;
      await play(() => news.length || isOver());
      await clock.until(() => controller.isIdle);
      return [...news];
    },
    get hasAnswered() {
      return hasAnswered;
    },

    /** Ann does something, but the server doesn't hear it any more. */
    async playInVain(): Promise<void> {
      controller.socket!.send = () => {};
      for (let i = 0; i < 3; i++) {
        act();
        await clock.run(LOOK_MS);
      }
    },

    /** The server is started again. Bob comes back, and so does ann's client. */
    async restart(): Promise<void> {
      await startServerAgain();
      await clock.until(() => news.some((frame) => idOf(frame) === game.family.rejoined), "ann is back");
      await clock.run(LOOK_MS);
      await clock.until(() => controller.isIdle);
    },
    friendsPlayOn(): void {
      for (const friend of [company.bob, company.cat]) friend.playAlone();
    },

    /**
     * Ann looks at something else for a while. A device that sleeps hears nothing, and its clock stands still. From her
     * return on the server's time stands still. Gives how long she can look at the present before the table takes a tap.
     */
    async lookAway(ms: number, sleeps: boolean): Promise<number> {
      waitsForNews = false;
      director.inBackground = true;
      director.stop();
      await (sleeps ? time : clock).run(ms);
      standStill();
      director.run();
      director.inBackground = false;
      let present = clock.elapsed();
      let taps = present;
      const watch = clock.every(FRAME_MS, () => {
        if (director.isBehind()) present = clock.elapsed();
        if (GameTable.instance!.node.getComponent(Arrival)) taps = clock.elapsed();
      });
      await clock.run(RETURN_MS);
      watch.stop();
      // A heart-beat may have come in this very moment.
      await clock.until(isStill, "the end of what was missed", 100);
      return taps - present;
    },

    /** What the server asks ann, and waits for. */
    asked: (): Question | null => road.server!.asked("ann"),

    standStill,
    goOn(): void {
      waitsForNews = false;
    },
    /** The connection is lost, and made again, wherever ann is. */
    async reconnect(): Promise<void> {
      // On a slow line the server's time would go on meanwhile.
      standStill();
      controller.socket!.close();
      await clock.until(() => news.length > 1, "ann is back");
      await clock.run(LOOK_MS);
      await clock.until(() => controller.isIdle);
    },

    /** Ann hears it once more. */
    hear(frames: readonly Frame[]): void {
      for (const frame of frames) line.send(new Uint8Array(frame));
    },

    /**
     * The connection is lost, and made again. On another device the table is built from nothing. Gives what the server
     * says to who comes back.
     */
    async cut(onOtherDevice = false): Promise<readonly Frame[]> {
      news = [];
      // Whoever comes to a game's table from elsewhere gets a new one.
      if (onOtherDevice) director.scene!.name = "elsewhere";
      const reply = () => news.findIndex((frame) => idOf(frame) === game.family.rejoined);
      controller.socket!.close();
      await clock.until(() => reply() >= 0, "ann is back at the table");
      await road.scene(game.table.scene);
      await clock.run(LOOK_MS);
      await clock.until(() => controller.isIdle);
      return news.slice(reply());
    },
  };
}
