import { BBTZGameLiPaiTypeEnum as LiPai, UserConfig } from "#client/config/user-config";
import { showToast } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import type { Operations } from "#client/table/table-part";
import { Label } from "#engine";
import type { Play } from "#games/shared/poker/rules/turn";
import { rulesTurnOf } from "#games/shared/poker/table/shedding-state";
import { TrickMoves } from "#games/shared/poker/table/trick-moves";
import { questionMessages } from "../messages";
import { questionIn } from "../rules/opening";
import { readPlay } from "../rules/plays";
import { companyOf } from "../rules/room";
import { richestOrder } from "../rules/sorting";
import { hintsFor, withOwnRiders } from "../rules/turn";
import type { BBTZGameTable } from "./bbtz-game-table";
import { groupsIn } from "./hand";
import type { BbtzState } from "./state";

/** Seconds between two presses of the button that sorts the hand. */
const SORT_REST = 0.5;

/** What the player does: answers questions, sorts the hand, plays cards or passes. */
export class OwnMoves extends TrickMoves<BbtzState, BBTZGameTable> {
  override get operations(): Operations {
    return {
      say: (answer) => this.#say(Number(answer)),
      liPai: () => this.#sort(),
    };
  }

  /** The split that shows most combinations, as the player has asked for it last. */
  #richest = 0;
  #hasSorted = false;

  /** By which split the hand lies; nothing when it lies by value. */
  get #order(): number | undefined {
    const { BBTZGameLiPaiType: mode } = UserConfig.getConfig();
    if (mode === LiPai.NONE) return undefined;
    return mode === LiPai.MORE ? this.#richest : 0;
  }

  override start(): void {
    super.start();
    this.table.hand.groups = (codes) => groupsIn(codes, this.#order);
    this.roundBegins();
  }

  /** Every round begins with the combinations in front. */
  override roundBegins(): void {
    this.#keepMode(LiPai.SPECIAL);
  }

  #keepMode(mode: LiPai): void {
    const config = UserConfig.getConfig();
    if (config.BBTZGameLiPaiType === mode) return;
    config.BBTZGameLiPaiType = mode;
    UserConfig.saveConfig();
  }

  /** By value, with the combinations in front, and with as many of them as there can be. */
  async #sort(): Promise<void> {
    if (this.#hasSorted) {
      void showToast("点击过于频繁");
      return;
    }
    const { hand } = this.table;
    const next = { [LiPai.NONE]: LiPai.SPECIAL, [LiPai.SPECIAL]: LiPai.MORE, [LiPai.MORE]: LiPai.NONE };
    const mode = next[UserConfig.getConfig().BBTZGameLiPaiType];
    const richest = mode === LiPai.MORE ? richestOrder(hand.data) : this.#richest;
    this.#richest = richest ?? 0;
    this.#keepMode(richest === undefined ? LiPai.NONE : mode);
    hand.regroup();
    this.hint = 0;
    this.#hasSorted = true;
    await this.table.wait(SORT_REST);
    this.#hasSorted = false;
  }

  override offer(state: BbtzState): void {
    super.offer(state);
    const { table } = this;
    table.node.need("liPai").active = table.hand.data.length > 0 && !table.isReplay();
  }

  protected override movesOf(state: BbtzState): readonly string[] {
    const { opening, turn, own, standing, phase } = state;
    if (phase === "asking") {
      const question = turn.chairs.includes(own) && questionIn(opening);
      return question ? [question.yes, question.no] : [];
    }
    const moves = super.movesOf(state);
    // Who leads finds no hints.
    return standing.length ? moves : moves.filter((name) => name !== OperationName.TISHI);
  }

  /** The button knows no options of the room. Whoever presses it reads what is wrong there. */
  protected override lights(picked: readonly number[]): boolean {
    const turn = rulesTurnOf(this.state!);
    const anywhere: typeof turn = { ...turn, room: { ...turn.room, K510Color: 1, siDai: 3 } };
    return typeof this.table.rules.judge(picked, anywhere) !== "string";
  }

  protected override companyOf({ banker }: BbtzState) {
    return companyOf(banker - 1);
  }

  /** What the player sees together is offered together. */
  protected override get hints(): readonly Play[] {
    return hintsFor(rulesTurnOf(this.state!), this.#order).map((cards) => readPlay(cards)!);
  }

  protected override raisedFor(hint: Play, picked: readonly number[]): readonly number[] {
    return withOwnRiders(hint.cards, picked);
  }

  #say(answer: number): void {
    const question = questionIn(this.state!.opening)!;
    this.table.part(Moves).offer([]);
    this.table.part(Clocks).show(nobodysTurn);
    this.table.node.need("about", Label).string = "";
    LoginAPI.sendMsg(questionMessages[question.status]!.answer, { [question.field]: answer });
  }
}
