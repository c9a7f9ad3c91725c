/*
 * Builds the penghu table scene and two previews of its questions. Moves supplies the buttons for
 * bets and for five groups, which the shared table view places, while the game table and the
 * results dialog stand beside that view. The previews switch these same buttons on and off by node
 * name.
 */
import { operation } from "#bundles/game/table";
import { ActionButton } from "#bundles/kit/buttons";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { Label, type Node } from "#engine";
import { PENGHU_COLUMNS } from "#games/penghu/rules/columns";
import { BIRD_POINTS } from "#games/penghu/rules/room";
import { birdButton } from "#games/penghu/table/birds";
import { PengHZGameTable } from "#games/penghu/table/peng-hz-game-table";
import { CardGroupType } from "#games/shared/zipai/codes";
import { ZipaiSeatView } from "#games/shared/zipai/table/views";
import results from "../results";
import { cardSize } from "../settings";
import { ZipaiTableView } from "../table";

/** What players bet on a round, and whether they play for five groups of equal cards. */
const Moves = () => (
  <>
    {BIRD_POINTS.map((points) => (
      <ActionButton text={`${points}分`} width={150} {...operation(birdButton(points), `niao ${points}`)} />
    ))}
    <ActionButton mood="jade" text="不报" width={190} {...operation("bubaojin")} />
    <ActionButton text="报五福" width={190} {...operation("baojin")} />
  </>
);

export default (
  <scene name="PHZ" width={1280} height={720}>
    {/* Penghu has cards of its own: only their size can be chosen. */}
    <PengHZGameTable settings={[cardSize]} />
    <SceneDialogs prefabs={[results]} />
    <ZipaiTableView style={PENGHU_COLUMNS} moves={<Moves />} sorts={false} />
  </scene>
);

const show = (scene: Node, question: string, buttons: readonly string[]) => {
  scene.need("question", Label).string = question;
  // Children whose names are not listed are switched off, so one call fully replaces the choice of
  // an earlier one. A listed name without a button is passed over silently.
  for (const button of scene.need("OperationBtnManager0").children)
    button.active = buttons.includes(button.name);
};

export const samples = {
  betting: (scene: Node) => show(scene, "请选择鸟分", [8, 10, 16].map(birdButton)),
  five: (scene: Node) => {
    show(scene, "是否报五福", ["bubaojin", "baojin"]);
    const melds = [{ typ: CardGroupType.T_JU2710, cards: [2, 7, 10], taken: 7 }];
    // Side3 is the left seat. That place has lines above the melds only for three players, so with
    // four, let-go cards would lie beside them.
    scene.need("Side3", ZipaiSeatView).show({ melds, row: [], hand: [], players: 4 });
  },
};
