import type { Dialog, DialogClass } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import type { ReliefInfo } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";
import type { NoviceGuideType, ShopMType } from "#protocol/const";

/** The dialogs to which the lobby has more to say than "open". */
interface TalkingDialogs {
  CreateRoom: Dialog & { onCreateRoom(room: number): void };
  /** Shows what the player got; closes at once when that is nothing. */
  GetAward: Dialog & { initData(awards: readonly Award[] | undefined): void };
  NoviceGuide: Dialog & { setGuideType(type: NoviceGuideType, count: number): void };
  ReliefFund: Dialog & { netDaily(info: ReliefInfo): void };
  Shop: Dialog & { onToggleBack(event: unknown, tab: ShopMType): void };
}

type QuietDialog =
  | "ActivityMain"
  | "Advertisement"
  | "BuDan"
  | "dailyDeal"
  | "DetailInfo"
  | "EnterGameGuide"
  | "ExchangeCode"
  | "firstGiftPack"
  | "freeGold"
  | "Fuli"
  | "GameRecord"
  | "GameRule"
  | "HallSetting"
  | "HappyPack"
  | "Invite"
  | "IosRechargeGuide"
  | "MailMain"
  | "monthCard"
  | "NewNovicePack"
  | "PingFen"
  | "RoomJoin"
  | "SearchGameGuide"
  | "Share"
  | "ShareQun"
  | "Sign"
  | "TuiJianGuan";

type HallDialogs = TalkingDialogs & Record<QuietDialog, Dialog>;
export type HallDialogName = keyof HallDialogs;

/** The dialogs behind the lobby's buttons, pop-ups and messages. `dialog-list.ts` enters them. */
export const hallDialogs: { [Name in HallDialogName]?: DialogClass<HallDialogs[Name]> } = {};

/** Opens a dialog of the lobby, or gives the open one; null when there is none of that name yet. */
export async function openHallDialog<Name extends HallDialogName>(
  name: Name,
): Promise<HallDialogs[Name] | null> {
  const type = hallDialogs[name];
  return type ? ((await openDialog<Dialog>(type)) as HallDialogs[Name] | null) : null;
}

export function closeHallDialog(name: HallDialogName): void {
  const type = hallDialogs[name];
  if (type) DialogHelper.closeDialog(type);
}

/** The dialog, if it's open. */
export function findHallDialog<Name extends HallDialogName>(name: Name): HallDialogs[Name] | null {
  const type = hallDialogs[name];
  return type ? (DialogHelper.find<Dialog>(type) as HallDialogs[Name] | null) : null;
}
