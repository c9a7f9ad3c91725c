import { storage } from "#engine";
import type { Platform } from "../platform";
import type { Ask } from "./answers";
import type { TrialPlayer } from "./desk";
import { trialHost } from "./hosts";
import { MENU, type Microphone } from "./runtime";

/** The host's questions are the browser's own message boxes. What is no question is granted. */
const ask: Ask = (question) => (!question.endsWith("？") || confirm(question) ? "granted" : "refused");

const microphone: Microphone = async () => {
  const sound = await navigator.mediaDevices.getUserMedia({ audio: true });
  const recorder = new MediaRecorder(sound);
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  recorder.start();
  return () =>
    new Promise((resolve) => {
      recorder.onstop = () => {
        for (const track of sound.getTracks()) track.stop();
        resolve(new Blob(parts, { type: recorder.mimeType }));
      };
      recorder.stop();
    });
};

/** Whoever tries it has the same account of the host every time. */
function playerHere(): TrialPlayer {
  const secret = storage.get("TRIAL_PLAYER") ?? [...crypto.getRandomValues(new Uint32Array(4))].join("");
  storage.set("TRIAL_PLAYER", secret);
  return { secret, name: `玩家${secret.slice(-4)}` };
}

/** Hosts lay it over whatever they run. */
function hasMenu(open: () => void): void {
  const button = document.createElement("button");
  button.textContent = "•••";
  const { width, height, margin } = MENU;
  button.style.cssText = `position:fixed;top:${margin}px;right:${margin}px;width:${width}px;height:${height}px;z-index:1;border-radius:16px;opacity:.7`;
  button.onclick = open;
  document.body.append(button);
}

/** One of the `HOSTS`, played in a page. With `device=ios` in its address it is one on which money is taken by message. */
export function hostInPage(name: string): Platform | null {
  const { host: _, device = "android", ...query } = Object.fromEntries(new URLSearchParams(location.search));
  const { origin } = location;
  return trialHost(name, playerHere(), ask, { origin, microphone, device, hasMenu, shown: { query } });
}
