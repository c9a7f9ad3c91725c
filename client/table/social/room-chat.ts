import { GameSwitchConfig } from "#client/config/game-switch-config";
import { UserConfig } from "#client/config/user-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameSound } from "#client/framework/game-sound";
import { readRecord } from "#client/framework/read-record";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { Offers } from "#client/hall/offers";
import type { Handlers } from "#client/online/handlers";
import { findPlace } from "#client/online/place";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { Button } from "#engine";
import type { Verdict } from "#protocol/bodies/login";
import { ChatType, ErrNo, GameSwitchID, gameOf, gameTypeOf, NetId, PropNo } from "#protocol/const";
import type { GamePlayer } from "../game-player";
import { Readiness } from "../readiness";
import { Seats } from "../seats";
import { type Operations, TablePart } from "../table-part";
import { Chat } from "./chat";
import { EffectNode } from "./effect-node";
import { Location } from "./location";
import { PlayerInfo } from "./player-info";
import { PrayInfo } from "./pray-info";
import { Voice } from "./voice";

/** So long the cards are shuffled for luck before the next round may begin. */
const SHUFFLE_SECONDS = 3.5;

/** What players say and show each other. Nobody sees their own before the server has sent it to all. */
export class RoomChat extends TablePart {
  override get handlers(): Handlers {
    return {
      /** Comes beside the queue: nothing waits for what is shown here. */
      [NetId.S2C_ROOM_CHAT]: ({ index, msg_type, msg_value }) => {
        const sender = this.#player(index);
        const own = sender?.data === this.table.part(Seats).playerData.get(0);
        if (sender && (own || !isBlocking())) this.#kinds[msg_type]?.(sender, msg_value, own);
      },
      [NetId.S2C_CHAT_COST]: (message) => this.netChatCost(message),
    };
  }

  override get operations(): Operations {
    return {
      chat: () => void DialogHelper.getDialog(Chat)?.setData(this.#buttons.need("btn_n_news")),
      pray: () => void DialogHelper.getDialog(PrayInfo)?.setData(this.#buttons.need("Pray")),
      location: () => {
        DialogHelper.getDialog(Location)?.setData(this.table);
        void findPlace();
      },
    };
  }

  get #buttons() {
    return this.table.node.need("right/chat");
  }
  get #effects(): EffectNode {
    return this.table.node.need("EffectNode", EffectNode);
  }

  /** A tap on a seat tells more about the player. */
  override start(): void {
    for (const player of this.table.part(Seats).players.values())
      player.node.need("", Button).onClick = () => {
        GameSound.playButtonClick();
        DialogHelper.getDialog(PlayerInfo)?.setData(player, this.table.isReplay());
      };
  }

  /** In a replay there is nobody to talk to. */
  override build(): void {
    const { eGoldPray, eSrfPray } = GameSwitchID;
    const luck = this.table.isGold() ? eGoldPray : eSrfPray;
    this.#buttons.active = !this.table.isReplay();
    this.#buttons.need("Pray").active = !GameSwitchConfig.isGameSwitchByID(luck);
  }

  override resetUI(): void {
    this.#effects.reset();
  }

  readonly #kinds: Readonly<Record<number, (sender: GamePlayer, value: string, own: boolean) => void>> = {
    [ChatType.Words]: (sender, key) => this.#effects.showTextMsg(sender, this.table.phrases, key),
    [ChatType.Emoji]: (sender, key) => this.#effects.showEmoji(sender, key),
    [ChatType.Voice]: (sender, address) => this.table.part(Voice).play(sender, address),
    [ChatType.GameTip]: (sender, text) => this.#effects.showGameTipMsg(sender, text),
    [ChatType.Prop]: (sender, prop, own) => this.#showProp(sender, readRecord(prop), own),
    [ChatType.PlayerInfo]: (sender, profile) => this.#rename(sender, readRecord(profile)),
  };

  #showProp(sender: GamePlayer, { to, motion }: Readonly<Record<string, unknown>>, own: boolean): void {
    const prop = Number(motion);
    const target = this.#player(Number(to));
    if (GamePropCfg.checkPrayIsZb(prop)) own && this.#useLuck(prop);
    else if (target) void this.#effects.showProp(sender, target, prop);
  }

  /** Luck is the player's own affair: others don't see it. */
  #useLuck(prop: number): void {
    const { main_type, sub_type } = this.table.room;
    const game = gameOf(main_type, sub_type);
    PropInfo.setUsePrayInfo(prop);
    if (prop === PropNo.ePropXiPai) this.#goOn();
    this.#effects.showLuckyProp(prop, game && gameTypeOf(game.subID));
  }

  /** Whoever has the cards shuffled after a round wants the next one. */
  #goOn(): void {
    const readiness = this.table.part(Readiness);
    if (!readiness.isBetween) return;
    // Before the first round friends still read the room's card.
    if (this.table.room.cur_ju) this.table.resetUI();
    readiness.readyAfter(SHUFFLE_SECONDS);
  }

  /** Players have a say in their own name and picture only. */
  #rename(sender: GamePlayer, { uid, userinfo }: Readonly<Record<string, unknown>>): void {
    const { avatarUrl: head, nickName: nick } = Object(userinfo);
    if (uid !== sender.data!.uid || typeof head !== "string" || typeof nick !== "string") return;
    this.table.part(Seats).change(sender.data!.chairID, { head, nick });
    DialogHelper.find(PlayerInfo)?.refresh();
  }

  /** What the player wanted to show costs more than they have, or can't be had. */
  netChatCost(answer: Verdict): void {
    if (answer.code !== ErrNo.OK) PropInfo.endPause();
    this.table.part(Offers).netChatCost(answer);
  }

  /** Whoever sits on a chair; null while the player has no seat yet. */
  #player(chair: number): GamePlayer | null {
    const seats = this.table.part(Seats);
    return (seats.of(chair) && seats.players.get(seats.getRelativeSelfPosition(chair))) ?? null;
  }
}

/** The player wants to see nothing of the others, and has the card for it. */
const isBlocking = (): boolean => UserConfig.getConfig().isPinBiMotions && LoginInfo.canPinBiMotions;
