import { roundSummary } from "#bundles/game/results/round";
import type { DtzRow } from "#games/dtz/table/result";

export default roundSummary<DtzRow>({ shuffles: true });
