import { Drawn } from "#client/framework/drawing";
import type { BidView, BottomView, ScoreView, SuitView, TrumpView, VoteView } from "./views";

export class ScorePanel extends Drawn<ScoreView> {}
export class BottomPanel extends Drawn<BottomView> {}
export class BidPanel extends Drawn<BidView> {}
export class TrumpPanel extends Drawn<TrumpView> {}
export class VotePanel extends Drawn<VoteView> {}
/** How many cards a long play has. */
export class CountMark extends Drawn<number> {}
export class SuitMark extends Drawn<SuitView> {}
