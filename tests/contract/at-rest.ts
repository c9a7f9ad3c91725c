import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { MatchSign } from "#client/hall/gold-room/match-sign";
import { SMessageController } from "#client/messages/s-message-controller";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { RoundSummary } from "#client/table/results/round-summary";
import { TotalSummary } from "#client/table/results/total-summary";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { tapOnEmptyTable } from "./finger";
import { isStill } from "./seen";
import type { startTable } from "./table";

type Table = Awaited<ReturnType<typeof startTable>>;

/** By then what is told only once has been told. */
const REST_MS = 5000;

/** What the server tells who comes back. All other dialogs are the player's own. */
const TOLD = [RoundSummary, TotalSummary, TextDialog];

/** Players arrange their cards as they like: only which ones they are is the server's. */
const OWN_HAND = /^(HandCardManager0|ownRow)/;
const OWN_CARD = /^(HandCardManager0 {2}s?0x\w+|ownRow\/hand\S* {2}\w+)/;

/** What a lost connection may change. */
const MAY_CHANGE = [
  // Zipai cards stay raised when one taps on the table, and the button beside them with them.
  /^callButtons\/chupai/,
  // So does a bomb, which burns then.
  /^fire/,
  // Who has waited for long reads for whom.
  /^bringer/,
  // Seconds are counted, and offers end, while the server's time stands still.
  /^RoundSummary\/content\/buttons/,
];
const MAY_CHANGE_FOR_GOLD = [
  ...MAY_CHANGE,
  // Gold that is bought in a round is at the own seat at once. The server tells it with the next round.
  /^Player0\/nickbg\/score/,
  // When the game is over, everybody goes their way, and nobody is ready for another one.
  /^Player\d\/(offline|zb)/,
];

/** What she has opened doesn't lie over her cards. */
export function closeOwnDialogs(): void {
  for (const dialog of director.scene!.componentsBelow(Dialog))
    if (!TOLD.some((type) => dialog instanceof type)) dialog.close();
}

/**
 * At rest a player sees what the server knows. So a lost connection changes nothing: gives what she sees before and after
 * one, or null where there is nothing to compare.
 */
export async function seenTwice(table: Table): Promise<readonly (readonly string[])[] | null> {
  table.standStill();
  await rest(table);
  const looks = isKept(table) ? [await look(table)] : null;
  if (looks) {
    await table.reconnect();
    looks.push(await look(table));
  }
  table.goOn();
  return looks;
}

async function rest({ clock }: Table): Promise<void> {
  await clock.until(isStill, "the end of what is being shown");
  await clock.run(REST_MS);
}

function isKept(table: Table): boolean {
  const here = GameTable.instance;
  if (!here || here.isReplay() || !SMessageController.getInstance().isConn()) return false;
  // Her time is over: any moment the server plays for her.
  if (table.asked()?.secondsLeft === 0) return false;
  // Between the button and the cards that she takes with it, only she knows what she wants.
  if (here.node.find("chi")?.active) return false;
  // Under a question she can't lower what she has raised.
  const raised = here.ownHand?.getComponent(PokerHandCardManager)?.getAllCheckHandCard() ?? [];
  if (raised.length && DialogHelper.find(TextDialog)) return false;
  // Her word that she goes on has crossed the result, which is told again after a lost connection.
  if (here.part(Seats).self.ready && DialogHelper.find(RoundSummary)) return false;
  // Friends' room goes with the match, and who loses the connection is looked for no more.
  const isLookedFor = director.scene!.componentsBelow(MatchSign).some(({ isLooking }) => isLooking);
  return here.isGold() ? !isLookedFor : !here.isFinish;
}

async function look(table: Table): Promise<readonly string[]> {
  const here = GameTable.instance!;
  closeOwnDialogs();
  // Who comes back ends it, also between two rounds, where it covers nothing.
  if (here.part(Seats).self.tuoguan && here.endsAutoPlay) GameAPI.autoOperate(false);
  await rest(table);
  tapOnEmptyTable(table.road.touches);
  const mayChange = here.isGold() ? MAY_CHANGE_FOR_GOLD : MAY_CHANGE;
  return (await table.look())
    .filter((line) => !mayChange.some((known) => known.test(line)))
    .flatMap((line) => (OWN_HAND.test(line) ? (OWN_CARD.exec(line)?.[0] ?? []) : line))
    .sort();
}
