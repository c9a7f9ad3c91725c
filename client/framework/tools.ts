import { webServer } from "#client/config/web-server";
import { director, remotePicture, reportError, type Sprite, wait } from "#engine";
import { scoreText } from "./score-text";

const EARTH_RADIUS_KM = 6371;
/** A picture that can't be had is asked for less and less often. */
const [PICTURE_RETRY_MS, PICTURE_MOST_MS] = [1000, 60_000];

/** The picture that each sprite was last asked to show: an older one that comes late is not wanted any more. */
const wanted = new WeakMap<Sprite, string>();

/** The address that a server calls a picture's; null when it is none that the page may ask. */
function addressOf(url: string): string | null {
  if (!/^(https:\/\/|\/)[\w-]/.test(url)) return null;
  try {
    return new URL(url, webServer()).href;
  } catch {
    return null;
  }
}

/** Small services that every part of the client uses. */
export const Tools = {
  /** A map's entries in a new map; anything else as a deep copy of its data. */
  clone<T>(value: T): T {
    return value instanceof Map ? (new Map(value) as T) : JSON.parse(JSON.stringify(value));
  },

  delay(milliseconds: number): Promise<void> {
    return wait(director.clock, milliseconds);
  },

  /** Kilometres between two points on the Earth. */
  getDistance(longitude1: number, latitude1: number, longitude2: number, latitude2: number): number {
    const [lat1, lat2, dLon] = [latitude1, latitude2, longitude2 - longitude1].map(
      (d) => (d * Math.PI) / 180,
    );
    const half =
      Math.sin((lat2! - lat1!) / 2) ** 2 + Math.cos(lat1!) * Math.cos(lat2!) * Math.sin(dLon! / 2) ** 2;
    return 2 * EARTH_RADIUS_KM * Math.asin(Math.min(1, Math.sqrt(half)));
  },

  getShowGold: scoreText,

  /**
   * Shows a picture from the network on the sprite. While the sprite wants no other one, a failure is tried again; an address
   * that is none, or neither a secure one nor a path on the page's own host, is refused at once.
   */
  async setRemoteSpriteFrame(sprite: Sprite, url: string, callback?: (ok: boolean) => void): Promise<void> {
    const answer = (ok: boolean) => {
      try {
        callback?.(ok);
      } catch (error) {
        Tools.printError(error);
      }
    };
    wanted.set(sprite, url);
    const address = addressOf(url);
    if (!address) {
      if (url) console.warn("远程图片链接地址错误：", url);
      answer(false);
      return;
    }
    const isWanted = () => sprite.isValid && wanted.get(sprite) === url;
    for (let pause = PICTURE_RETRY_MS; isWanted(); pause = Math.min(2 * pause, PICTURE_MOST_MS)) {
      try {
        const picture = await remotePicture(address);
        if (!isWanted()) return;
        sprite.picture = picture;
        answer(true);
        return;
      } catch {
        console.error("远程图片加载失败:", url);
        await Tools.delay(pause);
      }
    }
  },

  /** A player's head. */
  setWechatHead(sprite: Sprite, url: string, callback?: (ok: boolean) => void): Promise<void> {
    return Tools.setRemoteSpriteFrame(sprite, url, callback);
  },

  /** How a caught failure is told: it never stops the program. */
  printError(error: unknown, message = "堆栈信息:"): void {
    reportError(message, error);
  },
};
