import { answered } from "../patience";
import type { Recorder, Upload } from "../platform";
import { isAllowed, type MiniGameRuntime } from "./runtime";

/** What is recorded: small enough for any network, good enough for a voice. */
const QUALITY = {
  sampleRate: 44_100,
  numberOfChannels: 1,
  encodeBitRate: 192_000,
  format: "mp3",
  frameSize: 50,
};
/** The device begins and ends at once, or not at all. */
const QUICK_SECONDS = 5;
const UPLOAD_SECONDS = 30;

export function recorder(runtime: MiniGameRuntime): Recorder {
  const manager = runtime.getRecorderManager();
  // The runtime adds a handler at every call: there is one of each.
  let started: ((ok: boolean) => void) | null = null;
  let stopped: ((path: string) => void) | null = null;
  let runs = false;
  /** A recording that has come to its longest while the player still holds the button. */
  let ended = "";
  manager.onStart(() => {
    // Nobody is listened to who doesn't know it.
    if (started) started(true);
    else manager.stop();
  });
  manager.onError(() => {
    started?.(false);
    stopped?.("");
  });
  manager.onStop(({ tempFilePath }) => {
    if (stopped) stopped(tempFilePath);
    else if (runs) ended = tempFilePath;
  });

  const upload =
    (filePath: string): Upload =>
    (url, formData) =>
      answered(
        new Promise<string>((resolve, fail) => {
          const success = ({ data }: { data: string }) => resolve(data);
          runtime.uploadFile({ url, filePath, name: "file", formData, success, fail: () => fail() });
        }),
        "",
        UPLOAD_SECONDS,
      );

  return {
    isAllowed: () => isAllowed(runtime, "scope.record"),
    allow: () =>
      answered(
        runtime.authorize({ scope: "scope.record" }).then(() => true),
        false,
      ),

    async start(seconds) {
      ended = "";
      const start = new Promise<boolean>((resolve) => {
        started = resolve;
      });
      manager.start({ ...QUALITY, duration: seconds * 1000 });
      runs = await answered(start, false, QUICK_SECONDS);
      started = null;
      return runs;
    },

    async stop() {
      runs = false;
      if (ended) return upload(ended);
      const stop = new Promise<string>((resolve) => {
        stopped = resolve;
      });
      manager.stop();
      const path = await answered(stop, "", QUICK_SECONDS);
      stopped = null;
      return path ? upload(path) : null;
    },
  };
}
