import { roundSummary } from "#bundles/game/results/round";
import type { QfRow } from "#games/qf/table/result";

export default roundSummary<QfRow>({ shuffles: true });
