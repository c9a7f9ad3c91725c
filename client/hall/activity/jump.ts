import { closeHallDialog, type HallDialogName, hallDialogs, openHallDialog } from "#client/hall/hall-dialogs";
import { isOffered } from "#client/hall/offered";
import { HallAPI } from "#client/online/hall-api";
import { ProMotionInfo } from "#client/session/pro-motion-info";
import { type AllGameID, allGameDef, type ShopMType } from "#protocol/const";

/** Dialogs that the server knows by other names. */
const OTHER_NAMES: Readonly<Record<string, HallDialogName>> = { feedback_internal: "PingFen" };

const dialogOf = (name: string): HallDialogName => OTHER_NAMES[name] ?? (name as HallDialogName);

const partsOf = (key: string): [name: string, detail: string] => {
  const [name = "", detail = ""] = key.split(ProMotionInfo.spliceKey);
  return [name, detail];
};

const gameOf = (id: string) => allGameDef.find(({ subID }) => subID === (Number(id) as AllGameID));

/**
 * Whether the key of an activity leads somewhere: "Shop/24" to a part of the shop, "Game/1000" to a game's levels,
 * "ExchangeCode/HELLO" to a code that is written in already.
 */
export function canJump(key: string): boolean {
  const [name, detail] = partsOf(key);
  if (name === "Game") return gameOf(detail) !== undefined;
  return Object.hasOwn(hallDialogs, dialogOf(name)) && isOffered(dialogOf(name));
}

/** Goes there, in place of the board. */
export async function jump(key: string): Promise<void> {
  const [name, detail] = partsOf(key);
  closeHallDialog("ActivityMain");
  if (name === "Game") {
    const { mainID, sub_type } = gameOf(detail)!;
    HallAPI.goldRoomCNF(mainID, sub_type);
  } else if (name === "Shop") (await openHallDialog("Shop"))?.onToggleBack(null, Number(detail) as ShopMType);
  else (await openHallDialog(dialogOf(name)))?.setData(detail);
}
