import { ClientRecord } from "#client/config/client-record";
import type { Options, OptionTable } from "#games/shared/options/table";

/** What the player chose last in each table, by its name. */
const KEY = "RULEBASE_RULECONFIG";

type Saved = Readonly<Record<string, Options>>;

export const savedRules = ({ name }: OptionTable): Options =>
  ClientRecord.getRecord<Saved>(KEY)?.[name] ?? {};

export const saveRules = ({ name }: OptionTable, options: Options): void =>
  ClientRecord.saveRecord(KEY, { ...ClientRecord.getRecord<Saved>(KEY), [name]: { ...options } });
