/*
 * Checks which address is offered to friends in the same house and which requests are told it,
 * with made-up network interfaces for the first and a real server on the loopback address for the
 * second.
 */
import { createServer, type Server } from "node:http";
import { type AddressInfo, Socket } from "node:net";
import { networkInterfaces } from "node:os";
import { afterEach, expect, it, vi } from "vitest";
import { homeAddress, isFromHere } from "./home-address";
import { serveGamePages } from "./pages";

// Vitest lifts this above the imports, so the code under test gets the mock, too.
vi.mock("node:os", () => ({ networkInterfaces: vi.fn() }));

const v4 = (address: string, internal = false) => [{ address, internal, family: "IPv4" }];
const interfaces = (all: object) => vi.mocked(networkInterfaces).mockReturnValue(all as never);
const listening = (address: string) => ({ address: () => ({ address, port: 8080, family: "" }) });

// In the first row the address of `wlan` wins over that of `vpn` by rank, 0 before 1, though it's
// listed later. In the second both have rank 2, and sorting would keep `docker0` first if its name
// didn't rule it out.
it.each<[string, object, string, string]>([
  [
    "the one that houses have",
    { lo: v4("127.0.0.1", true), vpn: v4("10.8.0.2"), wlan: v4("192.168.1.5") },
    "::",
    "http://192.168.1.5:8080",
  ],
  [
    "none of containers",
    { docker0: v4("172.17.0.1"), eth0: v4("172.20.1.9") },
    "0.0.0.0",
    "http://172.20.1.9:8080",
  ],
  ["none without a network", { lo: v4("127.0.0.1", true), en0: v4("169.254.7.7") }, "::", ""],
  ["none where only this machine is served", { wlan: v4("192.168.1.5") }, "127.0.0.1", ""],
])("the address for friends in the house: %s", (_, all, host, address) => {
  interfaces(all);
  expect(homeAddress(listening(host))).toBe(address);
});

let http: Server | undefined;
afterEach(() => void http?.close());

it("is told to this machine's own browser and to nobody else", async () => {
  http = createServer((request, response) => void serveGamePages(request, response, () => "http://house"));
  await new Promise<void>((resolve) => http!.listen(0, "127.0.0.1", resolve));
  const page = `http://127.0.0.1:${(http.address() as AddressInfo).port}/ostrel-review/gameConfig/review_mini_wechat.json`;
  const told = async (headers: Record<string, string>) =>
    (await (await fetch(page, { headers })).json()).servercnf.house_url;
  expect(await told({})).toBe("http://house");
  // Somebody elsewhere whom a web server here lets in, and another site's page in this browser.
  expect(await told({ "X-Forwarded-For": "203.0.113.9" })).toBeUndefined();
  expect(await told({ Origin: "https://elsewhere.example" })).toBeUndefined();
  // An own property hides the getter of the prototype, so a socket that was never connected has an
  // address. No header is set: the address alone decides.
  const socket = Object.create(Socket.prototype, { remoteAddress: { value: "192.168.1.7" } });
  expect(isFromHere({ headers: {}, socket })).toBe(false);
});
