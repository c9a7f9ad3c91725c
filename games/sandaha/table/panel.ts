import { Drawn } from "#client/framework/drawing";
import type { BidView, BottomView, ScoreView, SuitView, TrumpView } from "./views";

export class ScorePanel extends Drawn<ScoreView> {}
export class BottomPanel extends Drawn<BottomView> {}
export class BidPanel extends Drawn<BidView> {}
export class TrumpPanel extends Drawn<TrumpView> {}
/** How many cards a long play has. */
export class CountMark extends Drawn<number> {}
export class SuitMark extends Drawn<SuitView> {}
