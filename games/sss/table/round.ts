import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { AutoPlay } from "#client/table/auto-play";
import { burst } from "#client/table/burst";
import { Clocks, nobodysTurn, turnOf } from "#client/table/clocks";
import { playGong } from "#client/table/gong";
import { OperationName } from "#client/table/operation-name";
import { Readiness } from "#client/table/readiness";
import { Gains } from "#client/table/results/gains";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import { TimeClock } from "#client/table/time-clock";
import { Label } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import { Notice, type SSSComparison, type SSSDeal } from "../messages";
import { Place, type RowPlace } from "../rules/groups";
import { kindName } from "../rules/kinds";
import { playbackOf, type Step, type Sums } from "../rules/playback";
import { SSSArranger } from "./arranger";
import { MatchClock } from "./match-clock";
import { comingLater, faceDown, pileOf } from "./pile";
import { SSSShots } from "./shots";
import { SSSSpecial } from "./special-hand";
import type { SSSGameTable } from "./sss-game-table";
import { afterComparison, afterDeal, afterEnd, afterLaid, readRoom, type SSSState } from "./state";
import { SSSSums } from "./sums";

/** Until the cards lie before everybody. */
const DEAL_SECONDS = 0.9;
/** Before the match's result covers the last hands. */
const READING_SECONDS = 2;

const sound = (name: string) => GameSound.playEffect(`res/sounds/${name}`, BundleInfo.POKER);

/** A round of thirteen cards as the player sees it: everybody arranges, then all hands are compared. */
export class SSSRound extends RoundPart<SSSState, SSSGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_SHI_SAN_SHUI_DEAL]: (message) => this.netDeal(message),
      [NetId.S2C_SHISANSHUI_LI_CARD]: (message) => this.change(afterLaid(this.state, message)),
      /** It takes longer than a message may hold the others. Whatever comes next shows its end. */
      [NetId.S2C_SHISANSHUI_COMPARE_CARD]: (message) => void this.#compare(message),
      [NetId.S2C_SHI_SAN_SHUI_GAME_ROUND_END]: (message) => this.netRoundEnd(message),
      [NetId.S2C_SHI_SAN_SHUI_GAME_TOTAL_END]: (message) => this.netMatchEnd(message),
      [NetId.S2C_SHI_SAN_SHUI_NOTIFY]: ({ notify_type, msg, opt_time = 0 }) => {
        if (notify_type === Notice.REFUSED) {
          this.#arranger.refused();
          if (msg) void showToast(msg);
        }
        const { chairs } = this.state.turn;
        if (notify_type === Notice.TIME && opt_time > 0)
          return this.change({ turn: turnOf(chairs, opt_time) });
      },
    };
  }

  override get operations(): Operations {
    return {
      /** The owner's button before the first round. */
      [OperationName.START]: () => LoginAPI.sendMsg(NetId.C2S_SHISANSHUI_START_GAME),
    };
  }

  protected override readonly read = readRoom;

  override build(room: RoomReply): void {
    // What was on its way to the server may be lost: the player can send it again.
    this.#arranger.close();
    super.build(room);
    // Whoever comes back to a comparison sees its end.
    if (this.state.phase === "comparing") this.#tellSeen();
  }

  override start(): void {
    // Those who come, go or lose the connection are seen while the player arranges, too.
    const seats = this.table.part(Seats);
    seats.changed.add(() => {
      if (!this.state) return;
      const { phase, turn } = this.state;
      // Nobody waits for who is ready.
      if (phase === "waiting" && turn.chairs.length && seats.self.ready)
        void this.change({ turn: nobodysTurn });
      else this.#showArranger();
    });
  }

  protected override show(): void {
    const { state, table } = this;
    const seats = table.part(Seats);
    for (const pile of table.piles.values()) pile.show(null);
    for (const [i, { hasCards, isDone, rows }] of state.seats.entries()) {
      if (!hasCards) {
        if (i + 1 === state.own && state.phase !== "waiting") this.#pile(state.own).show(comingLater);
        continue;
      }
      const words = isDone ? "理好了" : "理牌中";
      const pile = pileOf(rows, state.room.marked);
      const isOpen = rows !== null;
      table.piles.get(seats.getRelativeSelfPosition(i + 1))!.show(isOpen ? pile : { ...pile, words });
    }
    // Who comes back between two rounds reads the last one, too.
    if (state.phase !== "arranging") table.part(AutoPlay).roundEnds();
    this.#showSums(state.sums);
    this.#showPool();
    this.#showArranger();
    table.part(Clocks).show(state.turn);
    this.#showTimeOfOthers();
    table.node.need("matchClock", MatchClock).show(state.match);
  }

  /** All have the same time: whoever has arranged sees how long the others may still take. */
  #showTimeOfOthers(): void {
    const { state, table } = this;
    const { chairs, ends, seconds } = state.turn;
    if (state.phase !== "arranging" || !chairs.length || table.isReplay()) return;
    table.node.need("OperationBtnManager0/TimeClock0", TimeClock).showTimer(ends, seconds);
  }

  get #arranger(): SSSArranger {
    return this.table.node.need("arranger", SSSArranger);
  }

  #showArranger(): void {
    const { state, table } = this;
    const seats = table.part(Seats);
    const own = state.seats[state.own - 1]!;
    const arranges = state.phase === "arranging" && own.hasCards && !own.isDone && !table.isReplay();
    table.coverSeats(arranges);
    if (!arranges) {
      this.#arranger.close();
      return;
    }
    const others = state.seats.flatMap(({ hasCards, isDone }, i) => {
      const player = i + 1 === state.own ? undefined : seats.of(i + 1);
      return player && hasCards ? [{ player, isDone }] : [];
    });
    this.#arranger.open({ cards: state.hand, offers: state.offers }, state.room, others);
  }

  #showSums(sums: Sums | null): void {
    const rows = this.state.seats[this.state.own - 1]!.rows ?? [];
    const kinds = rows.map(({ cardsType }, place) => kindName(cardsType, place as RowPlace));
    this.table.node.need("sums", SSSSums).show(sums && { ...sums, kinds });
  }

  /** What there is to win beside the cards, and how near everybody is. */
  #showPool(): void {
    const { state, table } = this;
    const { pool, poolWins } = state.room;
    const isDealt = state.seats.some(({ hasCards }) => hasCards);
    table.node.need("pool", Label).string =
      isDealt && poolWins ? `奖池每人 ${pool} 分，先赢 ${poolWins} 局` : "";
    for (const [i, { wins }] of state.seats.entries()) {
      const mark = this.#pile(i + 1).node.need("wins");
      mark.active = wins > 0 && poolWins > 1;
      mark.need("text", Label).string = `${wins}胜`;
    }
  }

  // --- messages ---

  async netDeal(deal: SSSDeal): Promise<void> {
    const { table } = this;
    table.beginRound();
    const chairs = [...table.part(Seats).playerData.values()].map(({ chairID }) => chairID);
    playGong();
    this.#call("开局");
    sound("dealcard");
    await this.change(afterDeal(this.state, deal, chairs), () => {
      // What the last round has brought goes before the cards come.
      this.#showSums(this.state.sums);
      this.#showPool();
      for (const chair of chairs) this.#pile(chair).deal(pileOf(null), table.node.need("words"));
      return table.wait(DEAL_SECONDS);
    });
  }

  async #compare(message: SSSComparison): Promise<void> {
    const { table } = this;
    const before = this.state;
    // Whoever is on auto-play wants to see how their cards fare, too.
    table.part(Results).roundEnds();
    await this.change(afterComparison(before, message), () => this.#play(message));
    if (!table.isValid || this.state.phase !== "comparing") return;
    await table.part(Results).pay(this.state.result);
    this.#tellSeen();
  }

  #tellSeen(): void {
    if (!this.table.isReplay()) LoginAPI.sendMsg(NetId.C2S_SHISANSHUI_COMPARE_OVER);
  }

  async netRoundEnd({ opt_time }: BodyOf<typeof NetId.S2C_SHI_SAN_SHUI_GAME_ROUND_END>): Promise<void> {
    const { state, table } = this;
    // A replay still shows the comparison.
    if (table.isReplay()) return;
    const isOver = opt_time === 0;
    await this.change(afterEnd(state, table.isGold() ? 0 : opt_time));
    // What the comparison has just shown would take the tap on the button.
    if (!(await table.part(Results).pay(state.result))) table.node.need("gains", Gains).skip();
    if (!table.isGold()) {
      table.isFinish = isOver;
      table.part(Readiness).ended();
    } else void table.part(Results).showRound({ rows: state.result, isLast: true });
  }

  async netMatchEnd({ chair_infos }: BodyOf<typeof NetId.S2C_SHI_SAN_SHUI_GAME_TOTAL_END>): Promise<void> {
    const { table } = this;
    if (!(await table.wait(READING_SECONDS))) return;
    // Five sheets and more are too narrow for whole words.
    const [shots, homeRuns] = chair_infos.filter(Boolean).length > 4 ? ["枪", "垒"] : ["打枪", "全垒打"];
    table.part(Results).showMatch({
      rows: chair_infos.flatMap((match, i) => {
        if (!match) return [];
        const { total_score, sheng_count, daqiang_count, qld_count, scores } = match;
        const remark = `胜${sheng_count} ${shots}${daqiang_count} ${homeRuns}${qld_count}`;
        return [{ chair: i + 1, total: total_score, rounds: scores, remark }];
      }),
    });
  }

  // --- the comparison ---

  #pile(chair: number) {
    const { table } = this;
    return table.piles.get(table.part(Seats).getRelativeSelfPosition(chair))!;
  }

  /** False when something else is shown meanwhile. */
  async #play(message: SSSComparison): Promise<boolean> {
    const { state, table } = this;
    table.coverSeats(false);
    this.#arranger.close();
    table.part(Clocks).resetUI();
    for (const [i, hand] of message.compare_data.entries())
      if (hand) this.#pile(i + 1).show(faceDown(hand.group, i + 1 === state.own));
    this.#call("开始比牌");
    let now = 0;
    for (const step of playbackOf(message, state.own)) {
      if (!(await table.wait(step.at - now)) || this.state !== state) return false;
      now = step.at;
      this.#show(step);
      this.#showSums(step.sums);
    }
    return true;
  }

  #show(step: Step): void {
    const { state, table } = this;
    const { marked } = state.room;
    const rowsOf = (chair: number) => state.seats[chair - 1]!.rows;
    if (step.kind === "row") {
      const open = [Place.front, Place.middle, Place.back].filter((place) => place >= step.place);
      const view = pileOf(rowsOf(step.chair), marked, open);
      this.#pile(step.chair).open(view, step.place);
      sound("audio_out_card");
      sound(`sss/${view.words}`);
    } else if (step.kind === "special") {
      const view = pileOf(rowsOf(step.chair), marked);
      this.#pile(step.chair).show(view);
      table.node.need("special", SSSSpecial).open(view);
      this.#call(view.words);
    } else if (step.kind === "call") this.#call("打枪");
    else if (step.kind === "homeRun") this.#call("全垒打");
    else if (step.kind === "pool") {
      const names = step.chairs.map((chair) => table.part(Seats).of(chair)?.nick ?? "");
      table.node.need("pool", Label).string = `${names.join("、")} 赢得奖池 ${step.points} 分`;
      this.#call("赢得奖池");
    } else if (step.kind === "end") {
      this.#showWinners();
      const own = state.result.find(({ chair }) => chair === state.own);
      if (!own?.gain) return;
      sound(own.gain < 0 ? "poker_failue" : "poker_win");
      this.#call(own.gain < 0 ? "惜败" : "胜利");
    } else if (step.kind === "shot") {
      const seats = table.part(Seats);
      const seat = (chair: number) => seats.players.get(seats.getRelativeSelfPosition(chair))!.node;
      table.node.need("shots", SSSShots).shoot(seat(step.chair), seat(step.target));
      sound("boom");
    }
  }

  /** Among friends a round that is won counts only on the way to the pool; who takes that has been told. */
  #showWinners(): void {
    const { state, table } = this;
    const counts = state.room.poolWins > 1 && state.seats.some(({ wins }) => wins > 0);
    if (!table.isGold() && !counts) return;
    const seats = table.part(Seats);
    for (const { chair, gain } of state.result)
      if (gain > 0) void burst(seats.players.get(seats.getRelativeSelfPosition(chair))!.node.need("won"));
  }

  /** Words over the table, and a voice that says them. */
  #call(words: string): void {
    const call = this.table.node.need("words", Label);
    call.string = words;
    void burst(call.node);
    sound(`sss/${words}`);
  }
}
