/**
 * The status codes. Every frame from the server carries one of the two-character codes, and many replies
 * carry one in their field `code`.
 */
export const ErrNo = {
  /** success */
  OK: "ok",
  /** the account has logged in on another device */
  KICK: "kick",
  /** not enough diamonds */
  CARD_NOT_ENOUGH: "e0",
  /** not enough gold */
  GOLD_NOT_ENOUGH: "e1",
  /** other failure */
  OTHER: "e2",
  /** a notice for the player */
  TIPS: "e3",
  /** a failure without a notice */
  NOTIPSERROR: "e4",
  /** not enough gold or diamonds */
  GOLD_CARD_NOT_ENOUGH: "e5",
  /** the gold match timed out */
  GOLD_MATCH_TIME_OUT: "e6",
  /** account frozen */
  FROZEN: "10",
  /** account error */
  ACCOUNT: "11",
  /** password error */
  PASSWORD: "12",
  /** platform sign-in failed */
  SDK_AUTH: "13",
  /** saving the account failed */
  SAVE_ACCOUNT: "14",
  /** login failed */
  LOGIN_ERROR: "15",
  /** registration failed */
  REGISTER_ERROR: "20",
  /** creating the room failed */
  CREATE_ROOM: "r1",
  /** joining the room failed */
  JOIN_ROOM: "r2",
  /** no such room */
  ROOM_NOT_EXISTS: "r3",
  /** the room is full */
  ROOM_FULL: "r4",
  /** the room has started */
  ROOM_START: "r5",
  /** the daily award failed */
  DAILY_ERROR: "d0",
  /** waiting for a match */
  WAIT_FOR_MATCH: "o0",
  /** already in the match list */
  IN_LIST_MATCH: "o1",
  /** no room to match */
  NO_ROOM_MATCH: "o2",
  /** left the room by choice */
  LEAVE_ROOM_SELF: "L1",
  /** left the room while offline */
  LEAVE_ROOM_OUT_LINE: "L2",
  /** left the room for lack of gold */
  LEAVE_ROOM_NO_GOLD: "L3",
  /** leaving while the game runs */
  LEAVE_ROOM_WHEN_PALYING: "L4",
  /** the room was dismissed */
  LEAVE_ROOM_JIE_SAN: "L5",
  /** the group owner's room was created */
  QUN_ZHU_CREATE_ROOM_OK: "q0",
  /** left the room for lack of diamonds */
  LEAVE_ROOM_NO_CARD: "L6",
  /** left the gold room by choice */
  LEAVE_GOLD_ROOM_SELE: "L7",
  /** left the room for lack of gold or diamonds */
  LEAVE_ROOM_NO_GOLD_CARD: "L8",
  /** not enough diamonds for a paid chat */
  CHAT_NOT_ENOUGH_CARD: "N1",
  /** not enough gold for a paid chat */
  CHAT_NOT_ENOUGH_GOLD: "N11",
} as const;
