import type { Field, Schema } from "./schema";

/** A message body: its fields under the names that the schema or the sender gives them. */
// biome-ignore lint/suspicious/noExplicitAny: the shape depends on the message; whoever handles it names it
export type Body = Record<string, any>;

/** The one error that a frame or a body which breaks the protocol raises, in either direction. */
export class ProtocolError extends Error {
  override name = "ProtocolError";
}

/** How the values of a type are written. `wire` tells a reader how to pass over one that it does not know. */
interface Kind {
  wire: number;
  read(reader: Reader): unknown;
  write(out: Writer, value: unknown): void;
}

const VARINT = 0;
const EIGHT_BYTES = 1;
const BLOCK = 2;
const FOUR_BYTES = 5;

const utf8 = new TextEncoder();
const text = new TextDecoder("utf-8", { ignoreBOM: true });

class Reader {
  private at = 0;
  constructor(private readonly bytes: Uint8Array) {}

  get done(): boolean {
    return this.at >= this.bytes.length;
  }

  take(count: number): Uint8Array {
    const end = this.at + count;
    if (end > this.bytes.length) throw new ProtocolError("The message is cut off");
    const taken = this.bytes.subarray(this.at, end);
    this.at = end;
    return taken;
  }

  varint(): bigint {
    let value = 0n;
    for (let shift = 0; shift < 70; shift += 7) {
      const byte = this.bytes[this.at++];
      if (byte === undefined) throw new ProtocolError("The message is cut off");
      value |= BigInt(byte & 0x7f) << BigInt(shift);
      if (byte < 0x80) return value;
    }
    throw new ProtocolError("A number is too long");
  }

  /** The bytes of a value that stands behind its length. */
  block(): Uint8Array {
    return this.take(Number(this.varint()));
  }

  skip(wire: number): void {
    if (wire === VARINT) this.varint();
    else if (wire === EIGHT_BYTES) this.take(8);
    else if (wire === BLOCK) this.block();
    else if (wire === FOUR_BYTES) this.take(4);
    else throw new ProtocolError(`A value of unknown kind ${wire}`);
  }
}

class Writer {
  private room = new Uint8Array(64);
  private length = 0;

  get bytes(): Uint8Array {
    return this.room.subarray(0, this.length);
  }

  /** Makes room for more bytes and tells where they begin. */
  private extend(count: number): number {
    const start = this.length;
    this.length += count;
    if (this.length > this.room.length) {
      const { room } = this;
      this.room = new Uint8Array(this.length * 2);
      this.room.set(room);
    }
    return start;
  }

  /** Negative numbers take ten bytes, as if every number had 64 bits. */
  varint(value: bigint): void {
    for (let rest = BigInt.asUintN(64, value), more = true; more; rest >>= 7n) {
      more = rest > 0x7fn;
      const at = this.extend(1);
      this.room[at] = Number(rest & 0x7fn) | (more ? 0x80 : 0);
    }
  }

  float(value: number): void {
    const at = this.extend(4);
    new DataView(this.room.buffer).setFloat32(at, value, true);
  }

  /** Bytes behind their length. */
  block(bytes: Uint8Array): void {
    this.varint(BigInt(bytes.length));
    const at = this.extend(bytes.length);
    this.room.set(bytes, at);
  }
}

/** Whole numbers. One that a plain number cannot hold exactly is read as its decimal text. */
const integer = (limit: (value: bigint) => bigint): Kind => ({
  wire: VARINT,
  read(reader) {
    const value = limit(reader.varint());
    return Number.isSafeInteger(Number(value)) ? Number(value) : String(value);
  },
  write(out, value) {
    const whole = BigInt(value as number | string);
    if (limit(whole) !== whole) throw new RangeError(`${value} does not fit`);
    out.varint(whole);
  },
});

const SCALARS: Record<string, Kind> = {
  int32: integer((value) => BigInt.asIntN(32, value)),
  uint32: integer((value) => BigInt.asUintN(32, value)),
  int64: integer((value) => BigInt.asIntN(64, value)),
  uint64: integer((value) => BigInt.asUintN(64, value)),
  bool: {
    wire: VARINT,
    read: (reader) => reader.varint() !== 0n,
    write: (out, value) => out.varint(value ? 1n : 0n),
  },
  float: {
    wire: FOUR_BYTES,
    read(reader) {
      const bytes = reader.take(4);
      return new DataView(bytes.buffer, bytes.byteOffset).getFloat32(0, true);
    },
    write(out, value) {
      if (typeof value !== "number") throw new TypeError("not a number");
      out.float(value);
    },
  },
  string: {
    wire: BLOCK,
    read: (reader) => text.decode(reader.block()),
    write(out, value) {
      if (typeof value !== "string") throw new TypeError("not a text");
      out.block(utf8.encode(value));
    },
  },
};

/** A message type: encodes and decodes bodies as its fields are declared. */
export class MessageType implements Kind {
  readonly wire = BLOCK;
  private readonly fields = new Map<number, Field & { kind: Kind }>();

  constructor(private readonly name: string) {}

  add(field: Field, kind: Kind): void {
    this.fields.set(field.number, { ...field, kind });
  }

  read = (reader: Reader): Body => this.decode(reader.block());
  write = (out: Writer, value: unknown): void => out.block(this.encode(value as Body));

  /** Fields that the type does not declare are left out; a required one that is missing is an error. */
  encode(body: Body): Uint8Array {
    const out = new Writer();
    for (const { name, number, label, kind, packed, default: standard } of this.fields.values()) {
      const value = body[name] ?? (label === "required" ? standard : undefined);
      if (value === undefined) {
        if (label === "required") throw new ProtocolError(`${this.name}.${name} is missing`);
        continue;
      }
      try {
        if (packed) {
          const items = new Writer();
          for (const item of value) kind.write(items, item);
          out.varint(BigInt(number * 8 + BLOCK));
          out.block(items.bytes);
        } else
          for (const item of label === "repeated" ? value : [value]) {
            out.varint(BigInt(number * 8 + kind.wire));
            kind.write(out, item);
          }
      } catch (error) {
        throw error instanceof ProtocolError ? error : new ProtocolError(`${this.name}.${name}: ${error}`);
      }
    }
    return out.bytes;
  }

  /** Absent fields stay absent, but repeated ones are empty lists and declared defaults are filled in. */
  decode(bytes: Uint8Array): Body {
    const body: Body = {};
    for (const { name, label } of this.fields.values()) if (label === "repeated") body[name] = [];
    const reader = new Reader(bytes);
    while (!reader.done) {
      const tag = Number(reader.varint());
      const wire = tag % 8;
      const field = this.fields.get(Math.floor(tag / 8));
      if (field?.kind.wire === wire) {
        const value = field.kind.read(reader);
        if (field.label === "repeated") body[field.name].push(value);
        else body[field.name] = value;
      } else if (field?.label === "repeated" && wire === BLOCK) {
        for (const items = new Reader(reader.block()); !items.done; )
          body[field.name].push(field.kind.read(items));
      } else reader.skip(wire);
    }
    for (const { name, label, default: standard } of this.fields.values()) {
      if (body[name] !== undefined) continue;
      if (standard !== undefined) body[name] = standard;
      else if (label === "required") throw new ProtocolError(`${this.name}.${name} is missing`);
    }
    return body;
  }
}

/** The message types of a schema, by full name. */
export function messageTypes({ messages, enums }: Schema): ReadonlyMap<string, MessageType> {
  const types = new Map([...messages.keys()].map((name) => [name, new MessageType(name)]));
  for (const [message, fields] of messages)
    for (const field of fields) {
      const kind = SCALARS[enums.has(field.type) ? "int32" : field.type] ?? types.get(field.type);
      if (!kind) throw new Error(`Schema: ${message}.${field.name} has the unknown type ${field.type}`);
      types.get(message)!.add(field, kind);
    }
  return types;
}
