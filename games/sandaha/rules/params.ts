import type { FamilyParamsOf } from "../../shared/options/table";
import type nanxian from "../options/nanxianmoliuzi";
import type king27 from "../options/s27k";
import type changsha from "../options/sdh";
import type yueyang from "../options/yueyangsdh";
import type chaling from "../options/zzeqg";

/** The options of a room: those of its variant's table. */
export interface SdhParams
  extends FamilyParamsOf<typeof nanxian | typeof king27 | typeof changsha | typeof yueyang | typeof chaling> {
  /** How high the players of a gold room may bet: its level says so. */
  readonly bet_type?: number;
}
