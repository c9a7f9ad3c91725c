import { showToast } from "#client/framework/dialogs/tell";
import type { Handlers } from "#client/online/handlers";
import { platform, type ShareMessage } from "#client/platform/platform";
import { SDK } from "#client/platform/sdk";
import { Component, instantiate, type Node, type Prefab } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { ErrNo, NetId } from "#protocol/const";
import { GameAPI } from "./game-api";
import { Moves } from "./moves";
import { OperationName } from "./operation-name";
import { spaced } from "./room-line";
import { Seats } from "./seats";
import { type Operations, TablePart } from "./table-part";

/** What friends want to know of a room before they play. */
export interface WaitingFacts {
  game: string;
  room: string;
  /** the big ones: how many rounds, how many players */
  facts: readonly string[];
  /** special rules */
  rules: readonly string[];
}

/** Where the scene tells them, on a card that it draws. */
export class WaitingPlace extends Component {
  card!: (facts: WaitingFacts) => Prefab;
  /** What gives way to the card, and by how much. */
  below: readonly Node[] = [];
  drop = 0;

  #isShown = false;

  show(facts: WaitingFacts | null): void {
    this.node.destroyChildren();
    if (facts) this.node.addChild(instantiate(this.card(facts)));
    const way = Number(this.#isShown) - Number(!!facts);
    for (const node of this.below) node.y += way * this.drop;
    this.#isShown = !!facts;
  }
}

/** There is room for so many big ones, with so many letters. */
const MOST_FACTS = 4;
const MOST_LETTERS = 4;

/** A friends' room before its first round: how others find it, and what is played. */
export class WaitingRoom extends TablePart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_WX_CREATE_ACTIVITY_ID]: ({ code, msg, activity_id }) => {
        if (code === ErrNo.OK) void this.#inviteByHost(activity_id);
        else void showToast(msg);
      },
    };
  }

  override get operations(): Operations {
    return {
      [OperationName.INVITE]: () => {
        if (platform().followsRooms) GameAPI.createWxActivityId();
        else this.#invite();
      },
      /** Nobody has to wait for friends. */
      [OperationName.PARTNER]: () => {
        GameAPI.callPartner();
        this.table.part(Moves).ignoreSecondTap();
      },
      copy: async () => {
        const copied = await platform().setClipboardText(String(this.table.room.room_id));
        void showToast(copied ? "房号已复制" : "复制失败");
      },
    };
  }

  /** The number for who is asked how to come, and a link that leads straight to the table. */
  #invite(): void {
    void SDK.sdkShare(this.#invitation);
  }

  get #invitation(): ShareMessage {
    const { room, matchLength } = this.table;
    const facts = [this.table.getGameName(), matchLength, `房间号：${room.room_id}`];
    return { des: facts.filter(Boolean).join(" "), query: `roomid=${room.room_id}` };
  }

  /** The host shows who waits at the table, and goes on counting them. */
  async #inviteByHost(activity: string): Promise<void> {
    const img = await platform().photograph?.();
    // Whoever has left the table meanwhile invites nobody.
    if (!this.listener.isValid) return;
    const room = {
      activity,
      seated: this.table.part(Seats).playerData.size,
      seats: this.table.playerCount,
    };
    await SDK.sdkShare({ ...this.#invitation, room, ...(img && { img }) });
  }

  get #place(): WaitingPlace {
    return this.table.node.need("waitingPlace", WaitingPlace);
  }

  override build({ roomInfo }: RoomReply): void {
    const { table } = this;
    if (!table.isSrf() || table.isReplay() || roomInfo.cur_ju > 0) return;
    const rounds = roomInfo.total_ju ? [`${roomInfo.total_ju}局`] : [];
    const texts = [...rounds, `${table.playerCount}人`, ...table.ruleTexts()];
    const facts = texts.filter(({ length }) => length <= MOST_LETTERS).slice(0, MOST_FACTS);
    this.#place.show({
      game: table.getGameName(),
      room: spaced(roomInfo.room_id),
      facts,
      rules: texts.filter((text) => !facts.includes(text)),
    });
  }

  override resetUI(): void {
    this.#place.show(null);
  }
}
