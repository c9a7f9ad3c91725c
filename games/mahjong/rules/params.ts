import type { FamilyParamsOf } from "../../shared/options/table";
import type csmj from "../options/csmj";
import type dtgsjmj from "../options/dtgsjmj";
import type hzmj from "../options/hzmj";
import type hzmjv1 from "../options/hzmjv1";
import type sxkddmj from "../options/sxkddmj";
import type sxtdhmj from "../options/sxtdhmj";
import type tdh from "../options/tdh";
import type zzmj from "../options/zzmj";

/** The options of a room: those of its variant's table. */
export type MahjongParams = FamilyParamsOf<
  | typeof csmj
  | typeof dtgsjmj
  | typeof hzmj
  | typeof hzmjv1
  | typeof sxkddmj
  | typeof sxtdhmj
  | typeof tdh
  | typeof zzmj
>;

/** The entries of a table whose option is ticked. */
export const ticked = <Key extends string, T>(
  params: Readonly<Record<Key, number>>,
  table: { readonly [Option in Key]?: T },
): T[] => (Object.entries(table) as [Key, T][]).flatMap(([key, value]) => (params[key] === 1 ? [value] : []));
