import { LoginAPI } from "#client/online/login-api";
import { LoginInfo } from "#client/session/login-info";
import { director } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { type MessageId, NetId } from "#protocol/const";

/** What a match asks for when it names no level. */
export const RoomMatch = {
  /** the level that suits the player best, in the given game */
  QUICK: -1,
  /** the next match after a pack was offered to a player who went down a level */
  AFTER_PACK: -2,
  /** the next match of the same game */
  NEXT: -3,
} as const;

/** What the record list asks for: a player's games of some days, page by page. */
export interface RoomLogRequest {
  uid: number;
  /** in seconds since 1970 */
  stime: number;
  etime: number;
  /** only one game's */
  game_type?: number;
  sub_type?: number;
  /** from 1 */
  pagenum: number;
}

const { sendMsg } = LoginAPI;

/** The lobby's requests to the server; the answers come as messages. A feature adds the requests that it needs. */
export const HallAPI = {
  // --- when the lobby opens ---

  enterHall: () => sendMsg(NetId.C2S_ENTER_HALL),
  /** The corner badges of the games. */
  notifyGameFlag: () => sendMsg(NetId.C2S_NOTIFY_GAME_FALG),
  /** The lines of the marquee. */
  broadClient: () => sendMsg(NetId.C2S_BROAD_CLIENT),
  /** Activities and notices; all without a type. */
  promotion: (promotion_type?: number) => sendMsg(NetId.C2S_PROMOTION, { promotion_type }),
  signInInfo: () => sendMsg(NetId.C2S_SIGN_IN_INFO),
  giftPackDailyInfo: () => sendMsg(NetId.C2S_GIFT_PACK_DAILY_INFO),
  /** The categories of the shop. */
  getShopDictKey: () => sendMsg(NetId.C2S_SHOP_DICT_KEY),
  /** What a category offers; -1 stands for what belongs to none. */
  getShopDataByKey: (mtype: number) => sendMsg(NetId.C2S_SHOP_KEY_DATA, { mtype }),
  /** Buys a product of the shop with diamonds or gold. Sent again with the same `order`, it counts once. */
  exchange: (id: number, order: string) => sendMsg(NetId.C2S_EXCHANGE, { id, order }),
  /** An order to be paid with money; the diamonds in it may be for another product. */
  shopOrder: (product_id: number, exchange_id: number) =>
    sendMsg(NetId.C2S_SHOP_ORDER, { product_id, exchange_id }),
  /** What is in the pack for who pays for the first time, and in one that the server has offered. */
  giftPackIceInfo: () => sendMsg(NetId.C2S_GIFT_PACK_ICE_INFO),
  giftPackInfo: (gift_id: number) => sendMsg(NetId.C2S_GIFT_PACK_INFO, { gift_id }),
  getUserMoonCard: () => sendMsg(NetId.C2S_USER_MOON_CARD),
  getMoonCardAwardDaily: (moon_card_id: number) =>
    sendMsg(NetId.C2S_GET_MOON_CARD_AWARD_DAILY, { moon_card_id }),
  /** Puts on what the player owns. */
  setUserSkin: (data: readonly { name: string; value: number }[]) =>
    sendMsg(NetId.C2S_SET_USER_SKIN, { data }),
  /** What there is to get today. */
  getPopupStatus: () => sendMsg(NetId.C2S_GET_POPUP_STATUS, { icons: [] }),
  /** Whether the player need not watch adverts. */
  noAdStatus: () => sendMsg(NetId.C2S_NO_AD_STATUS),
  /** After an advert it brings more. */
  signIn: (ad_mode?: 1) => sendMsg(NetId.C2S_SIGN_IN, { ad_mode }),
  /** Relief for who has no gold: 3 asks what there is, 2 claims it. */
  daily: (dailyType: 2 | 3, ad_mode?: 1) => sendMsg(NetId.C2S_DAILY, { dailyType, ad_mode }),
  /** The player's answer to a question of the server. */
  serverAsk: (answer: { id: number; opt: number; opt_id: string }) => sendMsg(NetId.C2S_SERVER_ASK, answer),
  /** Binds the player to whoever invited them. */
  bindInviter: (
    invite_id: number | string,
    invite_good_id: number | string = 0,
    invite_type: "ot_link" | "ot_qrcode" | "ot_code" = "ot_code",
  ) =>
    sendMsg(NetId.C2S_BIND_INVITE, {
      invite_id: Number(invite_id),
      invite_good_id: Number(invite_good_id),
      invite_type,
    }),

  feedback: ({ star, content }: { star: number; content: string }) =>
    sendMsg(NetId.C2S_FEEDBACK, { task_key: "feedback_internal", star, content }),
  /** A code that the house has given out. */
  adExchangeCode: (code: string) => sendMsg(NetId.C2S_AD_EXCHANGE_CODE, { code }),

  // --- friends whom the player brings ---

  /** What telling friends of the game brings today, and then it. */
  shareAward: () => sendMsg(NetId.C2S_SHARE_AWARD),
  shareToOthers: () => sendMsg(NetId.C2S_SHARE_TO_OTHERS, { flag: 1 }),
  /** Links that are followed in groups. */
  shareTicketInfo: () => sendMsg(NetId.C2S_GET_WX_SHARE_TICKET_INFO),
  enterShareTicket: (owner_uid: number, share_ticket: string, type: number) =>
    sendMsg(NetId.C2S_ENTER_WX_SHARE_TICKET, { owner_uid, share_ticket, type }),
  /** Tells by which of the host's entries the player has come: some bring something. */
  getTypeReward: (launch_id: number) => sendMsg(NetId.C2S_GET_TYPE_REWARD, { type: 1, launch_id }),
  getInviteGetConfig: () => sendMsg(NetId.C2S_INVITE_GET_CONFIG),
  getInviteGetUsers: () => sendMsg(NetId.C2S_INVITE_GET_USERS),
  getInviteGetUserAward: (id: number, rank: number) => sendMsg(NetId.C2S_INVITE_GET_USER_AWARD, { id, rank }),
  getInviteGetTaskAward: (uid: number, node: number) =>
    sendMsg(NetId.C2S_INVITE_GET_TASK_AWARD, { uid, node }),

  // --- new players ---

  giftPackNovice: () => sendMsg(NetId.C2S_GIFT_PACK_NOVICE),
  noviceTask: () => sendMsg(NetId.C2S_GET_NOVICE_TASK),
  awardNoviceTask: () => sendMsg(NetId.C2S_AWARD_NOVICE_TASK),

  // --- the player ---

  /** How many rounds the player has played. */
  queryRoundInfo: () => sendMsg(NetId.C2S_UPDATE_USER_INFO),
  updateUserData: (update_list: readonly { name: string; value: string | number }[]) =>
    sendMsg(NetId.C2S_UPDATE_USER_DATA, { update_list }),
  /** The player's name and picture at the host. */
  flushWXInfo: (info: BodyOf<typeof NetId.C2S_FLUSH_WX_INFO>) => sendMsg(NetId.C2S_FLUSH_WX_INFO, info),
  signature: (signature: string) => sendMsg(NetId.C2S_SIGNATURE, { signature }),

  /** What the player owns, and wears of it. */
  getUserProps: () => sendMsg(NetId.C2S_USER_PROP_UPDATE),

  // --- mail ---

  getMailList: () => sendMsg(NetId.C2S_GET_MAIL_LIST),
  readMail: (id: number) => sendMsg(NetId.C2S_READ_MAIL, { id }),
  /** Takes what is in one mail, or in all. */
  drawMail: (id?: number) => sendMsg(NetId.C2S_DRAW_MAIL, id === undefined ? { mtype: 2 } : { mtype: 1, id }),
  delMail: (idlist: readonly number[]) => sendMsg(NetId.C2S_DEL_MAIL, { idlist }),

  // --- friends' rooms ---

  /** A number for a new room. */
  gameRoomServer: () => sendMsg(NetId.C2S_GAME_ROOM_SERVER, { room_id: 0, ios_checking: 0 }),

  /** Tells what the player does, for statistics: nobody answers. */
  sendC2SUserAction: (action_type: string, action_value: number, args = "") =>
    sendMsg(NetId.C2S_USER_ACTION, { action_type, action_value, args }),

  /** Creates a room by its family's own request. */
  createRoom(netId: MessageId, body: object): void {
    hideAgainGame();
    sendMsg(netId, { ...body });
  },

  // --- gold rooms ---

  /** The levels of a game. */
  goldRoomCNF: (game_type: number, sub_type: number) =>
    sendMsg(NetId.C2S_GOLD_ROOM_CNF, { game_type, sub_type }),
  /** How many people play on each level of these games. */
  goldRoomPepleNum: (game_list: readonly { game_type: number; sub_type: number }[]) =>
    sendMsg(NetId.C2S_TOTAL_ONLINE_NUM, { game_list }),

  /** Asks for a match: on a level (its `cnf_id`), or as {@link RoomMatch} says. Only `QUICK` names the game. */
  roomMatch(room_type: number, game_type?: number, sub_type?: number): void {
    hideAgainGame();
    sendMsg(NetId.C2S_ROOM_MATCH, { room_type, game_type, sub_type });
  },

  /** Nobody need look for a table any more. */
  leaveMatch: () => sendMsg(NetId.C2S_LEAVE_ROOM),

  // --- records ---

  roomLog: (request: RoomLogRequest) => sendMsg(NetId.C2S_ROOM_LOG, { typ: "0", ...request }),
  /** The rounds of a recorded game. */
  playGameLog: (log_data_id: number) => sendMsg(NetId.C2S_PLAY_GAME_LOG, { log_data_id }),
  /** The replay of a round; rounds count from 1. */
  RoundGameLog: (log_data_id: number, round_id: number) =>
    sendMsg(NetId.C2S_ROUND_GAME_LOG, { log_data_id, round_id }),
  /** Another player, whose records can be looked through. */
  QueryUserInfo: (uid: number) => sendMsg(NetId.C2S_QUERY_USER_INFO, { uid }),
};

/** A name for a purchase that no other of the player's has. */
export const newOrder = (): string =>
  `${director.clock.now().toString(36)}-${Math.random().toString(36).slice(2)}`;

/** A player who goes elsewhere needs no offer of another game with the last company. */
const hideAgainGame = () => LoginInfo.dispatch.emit(LoginInfo.Event.AGAINGAME_HIDE_NODE);
