/*
 * Puts together the paohuzi scene from the shared table view, with its own columns and bet
 * buttons, all the card settings, and the sort button that the view shows by default.
 */
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { PAOHUZI_COLUMNS } from "#games/paohuzi/rules/columns";
import { PaoHZGameTable } from "#games/paohuzi/table/pao-hz-game-table";
import { BetButtons } from "../bets";
import results from "../results";
import { cardSettings } from "../settings";
import { ZipaiTableView } from "../table";

export default (
  <scene name="PaoHZ" width={1280} height={720}>
    <PaoHZGameTable settings={cardSettings} />
    <SceneDialogs prefabs={[results]} />
    <ZipaiTableView style={PAOHUZI_COLUMNS} moves={<BetButtons />} />
  </scene>
);
