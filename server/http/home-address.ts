import type { IncomingMessage, Server } from "node:http";
import { isIPv4 } from "node:net";
import { networkInterfaces } from "node:os";
import { isHere } from "./websocket";

/** Networks that lie inside this machine, for containers and tunnels: no friend is there. */
const INNER = /^(docker|br-|veth|virbr|vmnet|vboxnet|tun|utun|vEthernet)/i;
/** Houses have addresses of these kinds, most of them of the first. */
const USUAL = [/^192\.168\./, /^10\./, /^172\./];

const rank = (address: string): number => {
  const at = USUAL.findIndex((kind) => kind.test(address));
  return at < 0 ? USUAL.length : at;
};

/**
 * What friends in the same house call a server that listens on all addresses of this machine; empty when they can't reach
 * it. It's looked up each time: machines are carried around.
 */
export function homeAddress(http: Pick<Server, "address">): string {
  const place = http.address();
  if (!place || typeof place === "string" || !["::", "0.0.0.0"].includes(place.address)) return "";
  const [best] = Object.entries(networkInterfaces())
    .filter(([name]) => !INNER.test(name))
    .flatMap(([, addresses = []]) => addresses)
    .filter(({ internal, address }) => !internal && isIPv4(address) && !address.startsWith("169.254."))
    .map(({ address }) => address)
    .sort((a, b) => rank(a) - rank(b));
  return best ? `http://${best}:${place.port}` : "";
}

/**
 * Whether the request comes from a page of this server in a browser on this machine. Nobody behind a web server here does,
 * nor another site's page.
 */
export const isFromHere = ({ headers, socket }: Pick<IncomingMessage, "headers" | "socket">): boolean =>
  isHere(socket.remoteAddress ?? "") && !headers["x-forwarded-for"] && !headers.origin;
