/** A field as a schema text declares it. */
export interface Field {
  label: "required" | "optional" | "repeated";
  /** a scalar type, or the full name of a message or an enumeration */
  type: string;
  name: string;
  number: number;
  packed: boolean;
  default: unknown;
}

/** What schema texts declare, by full name (`Game.RoomLog_s2c.roomlog`). */
export interface Schema {
  messages: Map<string, Field[]>;
  enums: Map<string, Map<string, number>>;
}

const STATEMENT = /([^{};]*)([{};])/g;
const FIELD = /^(required|optional|repeated) ([\w.]+) (\w+) ?= ?(\d+)(?: ?\[(.*)\])?$/;
const MEMBER = /^(\w+) ?= ?(-?\d+)$/;

/**
 * Reads proto2 texts, as much of the language as the messages use: a package, messages, enumerations, and fields with
 * the options `default` and `packed`. Anything else is an error, so that no declaration is misread.
 */
export function parseSchema(texts: readonly string[]): Schema {
  const schema: Schema = { messages: new Map(), enums: new Map() };
  for (const text of texts) {
    const scope: string[] = [];
    for (const [, words = "", end] of text.replace(/\/\/.*/g, "").matchAll(STATEMENT)) {
      const statement = words.trim().replace(/\s+/g, " ");
      const [word, name = ""] = statement.split(" ");
      if (end === "}") scope.pop();
      else if (word === "package") scope.push(name);
      else if (word === "message" || word === "enum") {
        scope.push(name);
        if (word === "message") schema.messages.set(scope.join("."), []);
        else schema.enums.set(scope.join("."), new Map());
      } else if (statement !== 'syntax = "proto2"') declare(statement, scope.join("."), schema);
    }
  }
  for (const [message, fields] of schema.messages)
    for (const field of fields) resolve(field, message, schema);
  return schema;
}

/** Adds a field to the message, or a member to the enumeration, that is open. */
function declare(statement: string, scope: string, { messages, enums }: Schema): void {
  const [, label, type = "", name = "", number, options = ""] = FIELD.exec(statement) ?? [];
  const [, member, value] = MEMBER.exec(statement) ?? [];
  const fields = messages.get(scope);
  const members = enums.get(scope);
  if (fields && label)
    fields.push({
      label: label as Field["label"],
      type,
      name,
      number: Number(number),
      packed: /\bpacked ?= ?true/.test(options),
      default: /\bdefault ?= ?(".*"|[^,\s]+)/.exec(options)?.[1],
    });
  else if (members && member) members.set(member, Number(value));
  else throw new Error(`Schema: "${statement}" in ${scope} is not understood`);
}

/** Finds the type that a field means, from the innermost message outwards, and the value of its default. */
function resolve(field: Field, message: string, { messages, enums }: Schema): void {
  for (const scope = message.split("."); scope.length; scope.pop()) {
    const name = `${scope.join(".")}.${field.type}`;
    if (!messages.has(name) && !enums.has(name)) continue;
    field.type = name;
    break;
  }
  if (typeof field.default !== "string") return;
  field.default = enums.get(field.type)?.get(field.default) ?? JSON.parse(field.default);
}
