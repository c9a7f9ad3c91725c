/*
 * Brings the player into the host's voice chat, passes on changed switches and reports who speaks.
 * The handlers given to the runtime call whichever listener was set last, and do nothing until one
 * is.
 */
import type { VoiceSwitches } from "#protocol/bodies/rooms";
import { answered } from "../patience";
import type { VoiceRoom } from "../platform";
import type { MiniGameRuntime } from "./runtime";

/** The runtime wants to know what is off. */
const muted = ({ onMicrophone, onEarphone }: VoiceSwitches) => ({
  muteConfig: { muteMicrophone: !onMicrophone, muteEarphone: !onEarphone },
});

export function voiceRoom(runtime: MiniGameRuntime): VoiceRoom {
  // The runtime adds a handler at every call: there is one of each.
  let interrupted = () => {};
  let speakers = (_: readonly string[]) => {};
  runtime.onVoIPChatInterrupted(() => interrupted());
  runtime.onVoIPChatSpeakersChanged(({ errCode, openIdList = [] }) => {
    // A failed report is skipped, so the last known speakers stand; a good one without a list
    // means that nobody speaks.
    if (errCode === 0) speakers(openIdList);
  });
  return {
    code: () =>
      answered(
        runtime.login().then(({ code }) => code),
        "",
      ),
    // The switches are spread after the key, so they win over a `muteConfig` in it.
    join: (key, switches) =>
      answered(
        runtime.joinVoIPChat({ roomType: "voice", ...key, ...muted(switches) }).then(() => true),
        false,
      ),
    change: (switches) => void runtime.updateVoIPChatMuteConfig(muted(switches)),
    leave: () => void runtime.exitVoIPChat(),
    onInterrupted: (heard) => {
      interrupted = heard;
    },
    onSpeakers: (heard) => {
      speakers = heard;
    },
  };
}
