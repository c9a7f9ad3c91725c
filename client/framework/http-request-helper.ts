import { director, wait } from "#engine";
import { redact } from "#protocol/redact";

/** How long one attempt may take. */
const TIME_OUT_MS = 10_000;

export interface HttpRequest {
  url: string;
  /** How many times a failed request is sent again; -1 without end. */
  retry?: number;
  retryDelayTime?: number;
}

/** The client's way to everything on the network that is not the game server. No failure is ever thrown. */
export class HttpRequestHelper {
  static #instance = new HttpRequestHelper();

  static getInstance(): HttpRequestHelper {
    return HttpRequestHelper.#instance;
  }

  /** The answer's text; null when it can't be had. The target is the one who asks. */
  async getSync(
    _target: object,
    { url, retry = 0, retryDelayTime = 100 }: HttpRequest,
  ): Promise<string | null> {
    for (let tried = 0; ; tried++) {
      try {
        return await attempt(url);
      } catch (error) {
        console.warn("请求失败：", redact(url), redact(String(error)));
      }
      if (tried === retry) return null;
      await wait(director.clock, retryDelayTime);
      console.log("正在重试", tried + 1);
    }
  }
}

async function attempt(url: string): Promise<string> {
  const ending = new AbortController();
  const timeOut = director.clock.after(TIME_OUT_MS, () => ending.abort());
  try {
    const response = await fetch(url, { signal: ending.signal });
    if (!response.ok) throw new Error(`HTTP错误: ${response.status}`);
    return await response.text();
  } finally {
    timeOut.stop();
  }
}
