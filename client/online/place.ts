import { SMessageController } from "#client/messages/s-message-controller";
import { platform } from "#client/platform/platform";
import { NetId } from "#protocol/const";

/** Where the device is, for the distances between friends; both 0 until it tells. Every login carries it. */
export const place = { lon: 0, lat: 0 };

let asked = false;

/** Asks whoever wants to know the distances, once: whoever says no isn't asked again. */
export async function findPlace(): Promise<void> {
  if (asked) return;
  asked = true;
  const found = await platform().place?.();
  if (!found) return;
  Object.assign(place, found);
  SMessageController.getInstance().sendMsg(NetId.C2S_LOCATION, { longitude: found.lon, latitude: found.lat });
}
