import { webServer } from "#client/config/web-server";
import { ServerPath } from "#protocol/const";

async function post(path: string, body: object): Promise<string> {
  const answer = await fetch(webServer() + path, { method: "POST", body: JSON.stringify(body) });
  if (!answer.ok) throw new Error(`${path} is answered with ${answer.status}`);
  return answer.text();
}

/** Whose account of the host it is: nobody else knows the secret of their device. */
export interface TrialPlayer {
  name: string;
  secret: string;
}

/** The stand-ins' own servers, which a trial server plays beside the game. */
export const desk = {
  /** A code by which the server knows who signs in. */
  signIn: ({ name, secret }: TrialPlayer): Promise<string> => post(ServerPath.trialSignIn, { name, secret }),
  /** The host's word for a group. */
  group: (ticket: string): Promise<string> => post(ServerPath.trialGroup, { ticket }),
  /** Pays an order. The store tells the server; the receipt does, too. */
  pay: (order: string, price: number): Promise<string> => post(ServerPath.trialStore, { order, price }),
};
