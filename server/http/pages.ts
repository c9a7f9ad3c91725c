import type { IncomingMessage, ServerResponse } from "node:http";
import { ServerPath } from "#protocol/const";
import { headAt } from "./heads";
import { isFromHere } from "./home-address";

/**
 * The remote configuration that a client reads at its start. Its page comes from this very server, so no address has to
 * be replaced; the fifth privacy switch lets the daily deal be shown.
 */
const configuration = { privacyDefaultSwitch: [0, 0, 0, 0, 1] };

const DAY = "public, max-age=86400";

/**
 * Answers what the game itself makes: the configuration and the players' heads. False for anything else.
 * Only this machine's own browser needs to be told the `home` address, for friends in the same house.
 */
export function serveGamePages(
  request: IncomingMessage,
  response: ServerResponse,
  home: () => string = () => "",
): boolean {
  const [path = ""] = (request.url ?? "").split("?");
  const answer = (type: string, cache: string, body: string) => {
    response.writeHead(200, {
      "Content-Type": type,
      "Cache-Control": cache,
      "X-Content-Type-Options": "nosniff",
      // Apps have pages of their own. Nothing here is for some players only.
      "Access-Control-Allow-Origin": "*",
    });
    response.end(body);
    return true;
  };
  if (path === ServerPath.config) {
    const servercnf = { ...configuration, house_url: (isFromHere(request) && home()) || undefined };
    return answer("application/json", "no-store", JSON.stringify({ servercnf }));
  }
  const head = headAt(path);
  return head !== undefined && answer("image/svg+xml", DAY, head);
}
