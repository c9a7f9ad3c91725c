import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { Drawing } from "#client/framework/drawing";
import { GameSound } from "#client/framework/game-sound";
import { LoginAPI } from "#client/online/login-api";
import { Choice } from "#client/table/choice";
import type { GamePlayerData } from "#client/table/game-player-data";
import { type Node, onTouch, type Timer, type Touch, tween } from "#engine";
import type { HandLayout } from "#games/shared/poker/table/hand-layout";
import { NetId } from "#protocol/const";
import type { SSSArranged } from "../messages";
import { isSpecial, Place, type RowPlace } from "../rules/groups";
import type { SSSRoom } from "../rules/room";
import {
  type Arranging,
  begin,
  byHand,
  choose,
  clear,
  lowerHand,
  press,
  slideHand,
  specialOffer,
  switchRows,
  tapCard,
  tapRow,
} from "./arranging";

/** Somebody else who arranges, or has done it. */
export interface Other {
  player: GamePlayerData;
  isDone: boolean;
}

/** All that is drawn while the player arranges. */
export interface ArrangerView {
  state: Arranging;
  room: SSSRoom;
  others: readonly Other[];
}

const MOVE_SECONDS = 0.16;

/** Where the player arranges their cards. Every tap makes another state, and the cards go to their new places. */
export class SSSArranger extends Drawing<ArrangerView> {
  /** Where the cards lie that are in no row yet, around the middle of their node. */
  hand!: Node;
  handLayout!: (count: number) => HandLayout;

  #view: ArrangerView | null = null;
  #choice = new Choice<Arranging>();
  /** The server has the cards, and hasn't said yet whether it takes them. */
  #isSent = false;
  #touches: Timer | null = null;
  /** The card on which a finger has landed, and how everything was before. */
  #slide: { from: number; before: Arranging } | null = null;

  override onEnable(): void {
    const lift = (touch: Touch) => this.#lift(touch);
    this.#touches = onTouch(this.hand, {
      start: (touch) => this.#touch(touch),
      move: (touch) => this.#touch(touch),
      end: lift,
      cancel: lift,
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
    this.#slide = null;
  }

  /** Whoever comes back to the same cards goes on where they were. */
  open(cards: Pick<Arranging, "cards" | "offers">, room: SSSRoom, others: readonly Other[]): void {
    this.node.active = true;
    const state = this.#choice.of(cards.cards) ?? begin({ ...cards, order: room.order }, room.byHand);
    this.show({ state, room, others });
  }

  close(): void {
    this.node.active = false;
    this.#isSent = false;
    this.#view = null;
    this.show(null);
  }

  override show(view: ArrangerView | null): void {
    const before = new Map(this.content?.need("cards").children.map((card) => [card.name, card]));
    super.show(view);
    this.#view = view;
    if (view) this.#choice.keep(view.state.cards, view.state);
    for (const card of this.content?.need("cards").children ?? []) {
      const old = before.get(card.name);
      if (!old) continue;
      const { x, y, scale } = card;
      tween(card)
        .set({ x: old.x, y: old.y, scale: old.scale })
        .to(MOVE_SECONDS, { x, y, scale }, "quadOut")
        .start();
    }
  }

  #change(next: (state: Arranging) => Arranging): void {
    GameSound.playButtonClick();
    this.show({ ...this.#view!, state: next(this.#view!.state) });
  }

  onOffer(_: unknown, offer: string): void {
    this.#change((state) => choose(state, Number(offer)));
  }
  onByHand(): void {
    this.#change(byHand);
  }
  onRecommended(): void {
    this.#change((state) => choose(state, 0));
  }

  /** A card in a row: "place slot". */
  onCard(_: unknown, at: string): void {
    const [place, slot] = at.split(" ").map(Number) as [RowPlace, number];
    this.#change((state) => tapCard(state, { place, slot }));
  }
  onGround(): void {
    if (this.#view!.state.raised.length) this.#change(lowerHand);
  }
  onRow(_: unknown, place: string): void {
    this.#change((state) => tapRow(state, Number(place) as RowPlace));
  }
  onPattern(_: unknown, pattern: string): void {
    this.#change((state) => press(state, Number(pattern)));
  }
  onClear(_: unknown, place: string): void {
    this.#change((state) => clear(state, Number(place) as RowPlace));
  }
  onSwitch(): void {
    this.#change(switchRows);
  }

  // --- fingers on the hand ---

  #touch(touch: Touch): void {
    const state = this.#view?.state;
    const length = state?.arrangement.hand.length;
    if (!length) return;
    const layout = this.handLayout(length);
    const point = this.hand.fromWorld(touch.point);
    const isRaised = (card: number) => (this.#slide?.before ?? state).raised.includes(card);
    const from = this.#slide?.from ?? layout.cardUnder(point, isRaised);
    if (from === null) return;
    this.#slide ??= { from, before: state };
    const next = slideHand(this.#slide.before, from, layout.cardNear(point, isRaised));
    if (next.raised.join() !== state.raised.join()) this.show({ ...this.#view!, state: next });
  }

  #lift(touch: Touch): void {
    if (!this.#slide) return;
    const { before } = this.#slide;
    this.#slide = null;
    if (touch.lifted) GameSound.playEffect("res/sounds/select", BundleInfo.POKER);
    else this.show({ ...this.#view!, state: before });
  }

  /** The panel stays until the server has taken the cards: if it doesn't, they can still be changed. */
  onConfirm(): void {
    GameSound.playButtonClick();
    const { arrangement } = this.#view!.state;
    if (arrangement.isReady) this.#send(arrangement.groups);
    else void showToast("倒水，无法展示");
  }

  onSpecial(): void {
    GameSound.playButtonClick();
    const { state } = this.#view!;
    this.#send(state.offers[specialOffer(state)]!);
  }

  /** The player arranges them in another way. */
  refused(): void {
    this.#isSent = false;
  }

  #send(cards_groups: SSSArranged): void {
    if (this.#isSent) return;
    this.#isSent = true;
    const is_special = Number(isSpecial(cards_groups));
    const special_type = cards_groups[Place.back]!.cardsType;
    LoginAPI.sendMsg(NetId.C2S_SHISANSHUI_LI_CARD, { cards_groups, is_special, special_type });
  }
}
