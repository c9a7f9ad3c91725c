import { LoginAPI } from "#client/online/login-api";
import type { VoiceSwitches } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";

const { sendMsg } = LoginAPI;

/** What every table asks of the server; the answers come as messages. */
export const GameAPI = {
  ready: () => sendMsg(NetId.C2S_READY, { niu: 0 }),
  /** Somebody to practise with sits down on a free chair of a friends' room, and is ready. */
  callPartner: () => sendMsg(NetId.C2S_CALL_PARTNER),
  /** In a friends' room that has begun to play, the others are asked first. */
  leaveRoom: () => sendMsg(NetId.C2S_LEAVE_ROOM),
  applyJieSanAgree: (agrees: boolean) => sendMsg(NetId.C2S_APPLY_JIESAN_AGREE, { typ: Number(agrees) }),
  autoOperate: (on: boolean) => sendMsg(NetId.C2S_AUTO_OPERATE, { status: Number(on) }),
  roomChat: (msg_type: number, msg_value: string) => sendMsg(NetId.C2S_ROOM_CHAT, { msg_type, msg_value }),
  /** Asks for the keys to the room in which the host carries the voices; `code` is the host's word for the player. */
  flushWXSessionKey: (code: string) => sendMsg(NetId.C2S_FLUSH_WX_SESSION_KEY, { code }),
  updateVoIPConfig: (switches: VoiceSwitches) => sendMsg(NetId.C2S_UPDATE_VOIP_CONFIG, switches),
  /** A name for an invitation that the host keeps up to date. */
  createWxActivityId: () => sendMsg(NetId.C2S_WX_CREATE_ACTIVITY_ID),
  /** The same company again, after a match. */
  nextGame: () => sendMsg(NetId.C2S_NEXT_GAME, {}),
};
