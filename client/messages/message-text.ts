import type { NetMessage } from "#protocol/codec";
import { SHOW_LOG } from "#protocol/const";
import { redact } from "#protocol/redact";
import { NetIdForRecv } from "#protocol/typed-bodies";
import { surroundings } from "./surroundings";

/** How the log shows a message: type, name and content, without its secrets. Empty where the log shows none. */
export function messageToString(message: NetMessage): string {
  if (!SHOW_LOG) return "";
  const { netId } = message;
  const name = surroundings.netIdName(netId) ?? netId;
  const type = NetIdForRecv[netId];
  return `${type ? `${type}(${name}): ` : `Json消息(${name})：`}\n${JSON.stringify(redact(message))}`;
}
