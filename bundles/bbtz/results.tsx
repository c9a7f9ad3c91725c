import { roundSummary } from "#bundles/game/results/round";
import type { BbtzRow } from "#games/bbtz/table/result";

export default roundSummary<BbtzRow>({ shuffles: true });
