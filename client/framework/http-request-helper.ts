import { director, wait } from "#engine";
import { redact } from "#protocol/redact";
import { Tools } from "./tools";

/** How long one attempt may take. */
const TIME_OUT_MS = 10_000;

export interface HttpRequest {
  url: string;
  /** A text goes out as it is, a record as JSON. */
  data?: string | object;
  header?: Record<string, string>;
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

  /** Calls back once, after the last attempt. The target is the one who asks. */
  async get(
    target: object,
    { callback, ...request }: HttpRequest & { callback: (ok: boolean, text: string) => void },
  ): Promise<void> {
    const text = await this.getSync(target, request);
    try {
      callback(text !== null, text ?? "");
    } catch (error) {
      Tools.printError(error);
    }
  }

  /** The answer's text; null when it can't be had. */
  getSync(_target: object, request: HttpRequest): Promise<string | null> {
    return send("GET", request);
  }

  /** As `getSync`, with `data` as the body. */
  postSync(_target: object, request: HttpRequest): Promise<string | null> {
    return send("POST", request);
  }
}

async function send(method: string, request: HttpRequest): Promise<string | null> {
  const { url, retry = 0, retryDelayTime = 100 } = request;
  for (let tried = 0; ; tried++) {
    try {
      return await attempt(method, request);
    } catch (error) {
      console.warn("请求失败：", redact(url), redact(String(error)));
    }
    if (tried === retry) return null;
    await wait(director.clock, retryDelayTime);
    console.log("正在重试", tried + 1);
  }
}

async function attempt(method: string, { url, data, header }: HttpRequest): Promise<string> {
  const headers = new Headers(header);
  const isText = data === undefined || typeof data === "string";
  if (!isText && !headers.has("Content-Type")) headers.set("Content-Type", "application/json");
  const ending = new AbortController();
  const timeOut = director.clock.after(TIME_OUT_MS, () => ending.abort());
  try {
    const body = isText ? (data ?? null) : JSON.stringify(data);
    const response = await fetch(url, { method, headers, body, signal: ending.signal });
    if (!response.ok) throw new Error(`HTTP错误: ${response.status}`);
    return await response.text();
  } finally {
    timeOut.stop();
  }
}
