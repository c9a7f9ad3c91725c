import { once } from "node:events";
import type { Server } from "node:http";
import { type AddressInfo, isIPv6 } from "node:net";

const REASONS: Readonly<Record<string, string>> = {
  EADDRINUSE: "another program uses it. Choose another one with PORT",
  EACCES: "it takes more rights. Choose one above 1023 with PORT",
  EADDRNOTAVAIL: "this machine has no such address. HOST names one of its own",
  ENOTFOUND: "there is no such address. HOST names one of this machine",
  ERR_SOCKET_BAD_PORT: "PORT is a number up to 65535",
};

/**
 * Opens the server at `PORT`, for everybody who can reach this machine or only at the address in `HOST`. Gives back what
 * a browser here calls it; why it can't be is an error of one line.
 */
export async function listen(http: Server, { HOST, PORT = "8080" }: NodeJS.ProcessEnv): Promise<string> {
  try {
    http.listen({ port: Number(PORT), ...(HOST && { host: HOST }) });
    await once(http, "listening");
  } catch (error) {
    const { code = "", message } = error as NodeJS.ErrnoException;
    const place = HOST ? `${HOST}, port ${PORT}` : `port ${PORT}`;
    throw new Error(`The server can't listen on ${place}: ${REASONS[code] ?? message}`);
  }
  const { address, port } = http.address() as AddressInfo;
  const name = HOST ? (isIPv6(address) ? `[${address}]` : address) : "localhost";
  return `http://${name}:${port}`;
}
