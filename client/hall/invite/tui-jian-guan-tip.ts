import { BundleInfo } from "#client/config/bundle-info";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import type { ReferrerLevel } from "#protocol/bodies/invitations";

/** How bringing friends is rewarded, and the levels. */
export class TuiJianGuanTip extends LobbyDialog<readonly ReferrerLevel[]> {
  static override __path = "res/prefabs/dialog/tuiJianGuan/TuiJianGuanTip";
  static override __bundle = BundleInfo.HALL;
}
