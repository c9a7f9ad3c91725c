import type { Dialog, DialogClass } from "#client/framework/dialogs/dialog";
import { DialogAsyncHelper } from "#client/framework/dialogs/dialog-opener";
import type { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { hideSpinner, showSpinner, showToast } from "#client/framework/dialogs/tell";
import type { Delivery } from "#client/messages/delivery";
import { bundles } from "#engine";
import type { NoviceGuideType, ShopMType } from "#protocol/const";
import { GameRecord } from "./records/game-record";
import { RoomJoin } from "./room-join";
import { GameRule } from "./rules/game-rule";

/** Something that the player got. */
export interface Award {
  award_currency_id?: number;
  award_prop_id?: number;
  award_name: string;
  award_num: number;
}

/** The dialogs to which the lobby has more to say than "open". */
interface TalkingDialogs {
  CreateRoom: Dialog & { onCreateRoom(room: number): void };
  /** Shows what the player got; closes at once when that is nothing. */
  GetAward: Dialog & { initData(awards: readonly Award[] | undefined): void };
  NoviceGuide: Dialog & { setGuideType(type: NoviceGuideType, count: number): void };
  ReliefFund: KivraDialog & { netDaily(message: object, controller: Delivery): void };
  Shop: Dialog & { onToggleBack(event: unknown, tab: ShopMType): void };
}

type QuietDialog =
  | ("ActivityMain" | "Advertisement" | "BuDan" | "DetailInfo" | "EnterGameGuide" | "Fuli" | "GameRecord")
  | ("GameRule" | "HallSetting" | "HappyPack" | "Invite" | "MailMain" | "NewNovicePack" | "RoomJoin")
  | ("SearchGameGuide" | "Share" | "Sign" | "TuiJianGuan" | "dailyDeal" | "firstGiftPack" | "freeGold")
  | "monthCard";

type HallDialogs = TalkingDialogs & Record<QuietDialog, Dialog>;
export type HallDialogName = keyof HallDialogs;

/**
 * The dialogs behind the lobby's buttons, pop-ups and messages. A feature enters its own here; until then its button is
 * not shown, and its pop-up is left out. Functions, since some dialogs open others.
 */
export const hallDialogs: { [Name in HallDialogName]?: () => DialogClass<HallDialogs[Name]> } = {
  GameRecord: () => GameRecord,
  GameRule: () => GameRule,
  RoomJoin: () => RoomJoin,
};

/** Opens a dialog of the lobby, or gives the open one. The player sees when it takes longer, and when it fails. */
export async function openHallDialog<Name extends HallDialogName>(
  name: Name,
): Promise<HallDialogs[Name] | null> {
  const type = hallDialogs[name]?.();
  if (!type) return null;
  const failure = "网络连接失败，请检查您的网络!";
  const loads = !bundles.loaded(type.__bundle);
  if (loads) void showSpinner(failure);
  const dialog = await DialogAsyncHelper.getDialogAsync<Dialog>(type);
  if (loads) hideSpinner();
  if (!dialog) void showToast(failure);
  return dialog as HallDialogs[Name] | null;
}

export function closeHallDialog(name: HallDialogName): void {
  const type = hallDialogs[name]?.();
  if (type) DialogAsyncHelper.closeDialog(type);
}

export function isHallDialogOpen(name: HallDialogName): boolean {
  const type = hallDialogs[name]?.();
  return !!type && DialogAsyncHelper.find(type) !== null;
}
