import { Dialog } from "#client/framework/dialogs/dialog";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { MatchSign } from "#client/hall/gold-room/match-sign";
import { SMessageController } from "#client/messages/s-message-controller";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { RoundSummary } from "#client/table/results/round-summary";
import { TotalSummary } from "#client/table/results/total-summary";
import { director } from "#engine";
import { isOnAuto } from "./incidents";
import { isStill } from "./seen";
import type { startTable } from "./table";

type Table = Awaited<ReturnType<typeof startTable>>;

/** By then what is told only once has been told. */
const REST_MS = 5000;

/** What the server tells who comes back. All other dialogs are the player's own. */
const TOLD = [RoundSummary, TotalSummary, TextDialog];

/** Players arrange their cards, and raise some: only which ones they are is the server's. */
const OWN_HAND = /^(HandCardManager0|ownRow)/;
const OWN_CARD = /^(HandCardManager0 {2}s?0x\w+|ownRow\/hand\S* {2}\w+)/;

/** Who waits for long reads for whom. */
const LATE = "，等待牌友选择";

/** What a lost connection may change. */
const MAY_CHANGE = [
  // This button is there as long as a card is raised.
  /^callButtons\/chupai/,
  // Who has put the card recorder away finds it open again.
  /^GameCountCard\/strip/,
  // The seconds go on while the server's time stands still.
  /btncontinue\/title/,
];
/** Gold that is bought in a round is at the own seat at once. The server tells it with the next round. */
const OWN_GOLD = /^Player0\/nickbg\/score/;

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
  const looks = isKept() ? [await look(table)] : null;
  if (looks) {
    await table.reconnect();
    looks.push(await look(table));
  }
  table.goOn();
  return looks;
}

/** Friends' room goes with the match, and who loses the connection is looked for no more. */
function isKept(): boolean {
  const here = GameTable.instance;
  if (!here || here.isReplay() || !SMessageController.getInstance().isConn()) return false;
  const isLookedFor = director.scene!.componentsBelow(MatchSign).some(({ isLooking }) => isLooking);
  return here.isGold() ? !isLookedFor : !here.isFinish;
}

async function rest({ clock }: Table): Promise<void> {
  await clock.until(isStill, "the end of what is being shown");
  await clock.run(REST_MS);
}

async function look(table: Table): Promise<readonly string[]> {
  const here = GameTable.instance!;
  closeOwnDialogs();
  if (isOnAuto() && here.endsAutoPlay) GameAPI.autoOperate(false);
  await rest(table);
  const may = here.isGold() ? [...MAY_CHANGE, OWN_GOLD] : MAY_CHANGE;
  return (await table.look())
    .map((line) => line.replace(LATE, ""))
    .filter((line) => !may.some((known) => known.test(line)))
    .flatMap((line) => (OWN_HAND.test(line) ? (OWN_CARD.exec(line)?.[0] ?? []) : line))
    .sort();
}
