import { SMessageController } from "#client/messages/s-message-controller";
import { LoginAPI } from "#client/online/login-api";
import { TimeClock } from "#client/table/time-clock";
import { director } from "#engine";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";

/** The clock among the player's own buttons. */
export const OWN_CLOCK = "OperationBtnManager0/TimeClock0";

/** Whether the player sees what is at the path. */
export const isThere = (path: string): boolean => director.scene!.find(path)?.activeInHierarchy ?? false;

/** The seconds that a clock shows. */
export const leftOn = (path: string): number => director.scene!.need(path, TimeClock).leftTime;

/** Ann has logged in on the road, and has two friends with whom she can play. */
export async function startCompany() {
  const road = await startClient();
  const [bob, cat] = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest, Guest];
  await road.logIn("ann");
  return {
    road,
    bob,
    cat,

    /** Ann comes into bob's room, where cat is already, and has the third chair. */
    async sitDown(params: Body = {}): Promise<void> {
      const room = await road.server!.openRoom([bob, cat], { count_limit: 3, total_ju: 2, ...params });
      LoginAPI.joinRoom(room);
      await road.scene("HighCard");
    },

    /** The same, and the first round begins with bob's turn. */
    async deal(params: Body = {}): Promise<void> {
      await this.sitDown(params);
      for (const friend of [bob, cat]) friend.say(NetId.C2S_READY);
      await road.tap("OperationBtnManager0/ready");
      await road.text("第 1/");
    },

    /** The same, and bob and cat play. It's ann's turn. */
    async play(params: Body = {}): Promise<void> {
      await this.deal(params);
      for (const friend of [bob, cat]) friend.playAlone();
      await road.clock.until(() => isThere(OWN_CLOCK), "ann's turn");
    },

    /** From the table's menu. */
    async choose(entry: string): Promise<void> {
      await road.tap("right/btn_more");
      await road.tap(`MoreMenu/content/${entry}`);
      await road.clock.run(400);
    },

    /** The connection is lost for a moment. */
    async drop(): Promise<void> {
      SMessageController.getInstance().socket?.close();
      await road.clock.run(1000);
    },
  };
}
