import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { OperationName } from "#client/table/operation-name";
import { RoundSummary } from "#client/table/results/round-summary";
import { Button, director } from "#engine";
import { FRAME_MS } from "#engine/core/clock";
import { VirtualClock } from "#engine/core/virtual-clock";
import { optionTableOf } from "#games/option-tables";
import { Hand } from "#games/shared/options/testing/hand";
import { seeded } from "#games/shared/random";
import { type Body, decodeReply, type Frame } from "#protocol/codec";
import type { Connection } from "#protocol/connection";
import { NetId, RoomType } from "#protocol/const";
import { startClient } from "../road/client";
import type { Variant } from "./variants";

/** How often the player looks whether there is something to do. */
const LOOK_MS = 200;
/** Something has to happen within this time. The longest matches by the clock take twenty minutes. */
const PATIENCE_MS = 1_500_000;
/** As many as it takes to see what is left of one in the next. */
const ROUNDS = 2;
/** So often somebody changes what a new room has. */
const CHOICES = 6;

const ROW = "OperationBtnManager0";

const idOf = (frame: Frame): string => decodeReply(frame).netId;

/**
 * Ann has logged in and plays one game, with the whole client. The server has a time of its own, which can stand still:
 * then nothing happens at the table but what she does.
 */
export async function startTable({ game, server }: Variant, seed: number) {
  const time = new VirtualClock();
  const road = await startClient({ games: [server], clock: time, seed });
  const { clock } = road;
  const random = seeded(seed);
  const controller = SMessageController.getInstance();
  let [bob] = await road.server!.players("bob", "ann");

  /** What ann has heard since somebody asked for news, and the server's end of her line. */
  let news: Frame[] = [];
  let line: Connection;
  let waitsForNews = false;
  clock.every(FRAME_MS, () => {
    if (!waitsForNews || !news.length) time.advance(FRAME_MS);
  });
  /** Listens to what the server says to whoever comes next. */
  function listen(): void {
    const { server } = road.server!;
    const { accept } = server;
    server.accept = (connection) => {
      line = connection;
      const send = connection.send.bind(connection);
      connection.send = (frame) => {
        if (idOf(frame) !== NetId.S2C_HEARTBEAT) news.push(frame);
        send(frame);
      };
      accept(connection);
    };
  }
  listen();
  await road.logIn("ann");

  /** Presses one of the moves that are offered; false when there is none. */
  function press(): boolean {
    const moves = director
      .scene!.need(ROW)
      .children.filter(
        (node) => node.active && node.getComponent(Button) && node.name !== OperationName.INVITE,
      );
    if (moves.length) road.inspector.tap(`${ROW}/${moves[Math.floor(random() * moves.length)]!.name}`);
    return moves.length > 0;
  }

  /** Does what comes next, by its button if there is one. */
  function act(): void {
    const answer = controller.isIdle && road.server!.advise("ann");
    if (!answer) return;
    const [id, body] = answer;
    if (id === NetId.C2S_READY) {
      if (DialogHelper.front instanceof RoundSummary) road.inspector.tap("btncontinue");
      // Where friends choose teams first, the server finds a place for who is ready.
      else if (!DialogHelper.front && !press()) LoginAPI.sendMsg(id, body);
    } else if (random() < 0.5 || !press()) LoginAPI.sendMsg(id, body);
  }

  /** A request for a room of two rounds, with whatever else somebody may choose in the dialog. */
  function wish(): Body {
    const options = optionTableOf(game.subID);
    const hand = options && new Hand(options);
    for (let i = 0; hand && i < CHOICES; i++)
      hand.pressed(hand.choices[Math.floor(random() * hand.choices.length)]!);
    const { params = "{}", ...fields } = hand?.fields ?? {};
    const identity = { sub_type: game.sub_type, mj_type: game.sub_type };
    return { ...identity, ...fields, params: JSON.stringify({ ...JSON.parse(params), total_ju: ROUNDS }) };
  }

  /** Bob opens a room, and ann has the second chair. */
  async function sitWithBob(): Promise<void> {
    const { createRoom, created } = game.family;
    while (!bob!.last(created)) {
      // Not all that can be chosen can be played yet.
      bob!.heard = [];
      bob!.say(createRoom, wish());
      await time.until(() => bob!.last(created) ?? bob!.last(NetId.S2C_JOIN_ROOM_RECV));
    }
    LoginAPI.joinRoom(bob!.last(created)!.roomInfo.room_id);
    bob!.playAlone();
  }

  /** Plays on until something holds. */
  async function play(reached: () => unknown): Promise<void> {
    const end = clock.elapsed() + PATIENCE_MS;
    while (!reached()) {
      if (clock.elapsed() > end) throw new Error(`Not reached: ${reached}\n${road.inspector.tree()}`);
      act();
      await clock.run(LOOK_MS);
    }
  }

  return {
    road,
    clock,
    play,

    /** Among friends and bots, or for gold. */
    async sitDown(kind: RoomType): Promise<void> {
      if (kind === RoomType.gold) HallAPI.roomMatch(RoomMatch.QUICK, game.mainID, game.sub_type);
      else await sitWithBob();
      await road.scene(game.table.scene);
    },

    /** Plays on until the server says something, and stops its time. Gives what came together; nothing at the end. */
    async nextNews(isOver: () => unknown): Promise<readonly Frame[]> {
      news = [];
      waitsForNews = true;
      await play(() => news.length || isOver());
      await clock.until(() => controller.isIdle);
      return [...news];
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
      road.stopServer();
      road.restartServer();
      bob = road.server!.guest("bob");
      await bob.logIn();
      news = [];
      listen();
      await clock.until(() => news.some((frame) => idOf(frame) === game.family.rejoined), "ann is back");
      await clock.run(LOOK_MS);
      await clock.until(() => controller.isIdle);
    },
    bobPlaysOn: () => void bob!.playAlone(),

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
