import { SDH_Color, SDH_Global } from "./sdh-global";

/** The phases of a round. The server also reports numbers without a name here, 9 while the banker buries. */
export const game_status = {
  GAME_STATUS_PLAY: 1,
  GAME_STATUS_CALL_SCORE: 2,
  GAME_STATUS_SET_BANKER: 3,
  GAME_STATUS_SET_TRUMP_COLOR: 4,
  GAME_STATUS_PUT_CONCEAL_CARD: 5,
  GAME_STATUS_DISCARD: 6,
} as const;

/** A prop that the player owns: by the piece (`effective_mode` 1) or for a time (0). */
export interface SdhProp {
  prop_id: number;
  effective_mode: number;
  valid_seconds: number;
  prop_count: number;
}

/** A player as the server describes one. */
export interface SdhUserRecord {
  /** The chair, from 1; -1 for an empty one. */
  index: number;
  sex: number;
  score: number;
  prop_data?: SdhProp[];
  uid?: number;
  name?: string;
  head?: string;
  ready?: number;
  ip?: string;
  lon?: number;
  all_ju?: number;
  win_ju?: number;
  skin?: string;
  isrobot?: number;
  openid?: string;
  onEarphone?: number;
  onMicrophone?: number;
  voip_info?: unknown;
  is_shuffle?: number;
}

const MAN = 1;
const WOMAN = 2;

/** What a new round starts with. */
const newRound = () => ({
  banker: -1,
  bid: 0,
  points: 0,
  mainColor: SDH_Color.SDH_MAIN_COLOR_VALUE as number,
  surrenders: 0,
  trustee: false,
  bet: 1,
  shownMultiple: 0,
});

/** What an empty table starts with. */
const newRoom = () => ({
  users: [] as SdhUserRecord[],
  props: [] as SdhProp[],
  me: -1,
  toPlay: -1,
  gameType: 0,
  roomType: 0,
  baseScore: 0,
  betMode: 0,
  bottomCards: 0,
  handCards: 0,
  fiveFourColours: 0,
  maxBid: 0,
  minBid: 0,
  bidStep: 0,
  // Seconds
  bidTime: 0,
  trumpTime: 0,
  buryTime: 0,
  playTime: 0,
  firstPlayTime: 0,
  readyTime: 0,
});

/** The state of a room as the player knows it. Chairs are the server's, from 1; -1 is nobody. */
export class SDH_GameData {
  private static instance?: SDH_GameData;

  /** The one that the table and its views share. */
  static getInstance(): SDH_GameData {
    SDH_GameData.instance ??= new SDH_GameData();
    return SDH_GameData.instance;
  }

  private round = newRound();
  private room = newRoom();

  // These outlive every reset; the next configuration or message sets them.
  /** The phase of the round, usually one of {@link game_status}. */
  game_status: number = game_status.GAME_STATUS_CALL_SCORE;
  /** 1 when the room plays 报副留守. */
  m_BaoFu = 0;
  private betTime = 0;

  /** Forgets the round and, unless `keepRoom`, the room with its players too. */
  initGameData(keepRoom: boolean): void {
    this.round = newRound();
    if (!keepRoom) this.room = newRoom();
  }

  // The room
  getGameType = () => this.room.gameType;
  setGameType = (subType: number) => (this.room.gameType = subType);
  getRoomInfo = () => this.room.roomType;
  setRoomInfo = (roomType: number) => (this.room.roomType = roomType);
  getGameGoldScore = () => this.room.baseScore;
  setGameGoldScore = (base: number) => (this.room.baseScore = base);
  getBottomNum = () => this.room.bottomCards;
  setBottomNum = (cards: number) => (this.room.bottomCards = cards);
  /** The size of a full hand; the banker's while burying. */
  getXaxCardCount = () => this.room.handCards;
  setXaxCardCount = (cards: number) => (this.room.handCards = cards);
  /** 0 no bets, 1 double, 2 also super double. */
  getMultiply = () => this.room.betMode;
  setMultiply = (mode: unknown) => (this.room.betMode = [1, 2].find((known) => known === Number(mode)) ?? 0);
  /** The highest, the lowest and the distance of the bids that the room knows. */
  setGameScoreValue(max: number, min: number, step: number): void {
    Object.assign(this.room, { maxBid: max, minBid: min, bidStep: step });
  }
  get m_MaxScore(): number {
    return this.room.maxBid;
  }
  get m_MinScore(): number {
    return this.room.minBid;
  }
  get m_StepScore(): number {
    return this.room.bidStep;
  }

  /** 1 when the banker of 二七鬼 may also choose five or four colours. */
  getWuSiSe_eqg = () => this.room.fiveFourColours;
  setWuSiSe_eqg = (option: unknown) =>
    (this.room.fiveFourColours = countOr(option, this.room.fiveFourColours));

  // How many seconds a player has
  getGrabBankerTime = () => this.room.bidTime;
  setGrabBankerTime = (seconds: number) => (this.room.bidTime = seconds);
  getAiffirmColorTime = () => this.room.trumpTime;
  setAiffirmColorTime = (seconds: number) => (this.room.trumpTime = seconds);
  getBuriedCardsTime = () => this.room.buryTime;
  setBuriedCardsTime = (seconds: number) => (this.room.buryTime = seconds);
  getMultiplyTime = () => this.betTime;
  setMultiplyTime = (seconds: number) => (this.betTime = seconds);
  getOutCardTime = () => this.room.playTime;
  setOutCardTime = (seconds: number) => (this.room.playTime = seconds);
  getFirstOutCardTime = () => this.room.firstPlayTime;
  setFirstOutCardTime = (seconds: number) => (this.room.firstPlayTime = seconds);
  getReadyTime_eqg = () => this.room.readyTime;
  setReadyTime_eqg = (seconds: unknown) => (this.room.readyTime = countOr(seconds, this.room.readyTime));

  // The round
  getBankerPlayer = () => this.round.banker;
  setBankerPlayer = (chair: number) => (this.round.banker = chair);
  getIsTheBankerIsMe = () => this.round.banker === this.room.me;
  getCurOperatePlayerIsMe = () => this.room.toPlay === this.room.me;
  setCurOperatePlayer = (chair: number) => (this.room.toPlay = chair);
  /** The winning bid. */
  getCurBankerScore = () => this.round.bid;
  setCurBankerScore = (bid: number) => (this.round.bid = bid);
  getCurPlayerMainColor = () => this.round.mainColor;
  setCurPlayerMainColor = (colour: number) => (this.round.mainColor = colour);
  /** The points captured so far. The setter adds to them. */
  getPlayerUpScore = () => this.round.points;
  setPlayerUpScore = (points: number) => (this.round.points += points);
  /** How often the banker has asked to surrender. The setter adds to it. */
  getBankerTXTimes = () => this.round.surrenders;
  setBankerTXTimes = (times: number) => (this.round.surrenders += times);
  getPlayerSelfTrustee = () => this.round.trustee;
  setPlayerSelfTrustee = (on: boolean) => (this.round.trustee = on);
  /** The highest bet of the round. */
  getMaxMultiply = () => this.round.bet;
  setMaxMultiply = (bet: unknown) => (this.round.bet = countOr(bet, 1));
  /** The last round-result multiple that the table has shown. */
  getCurMulti = () => this.round.shownMultiple;
  setCurMulti = (multiple: number) => (this.round.shownMultiple = multiple);

  // The players
  getMySelfChairID = () => this.room.me;
  setMySelfChairID = (chair: number) => (this.room.me = chair);

  /**
   * Seats a player; whoever had the chair goes. Set the own chair first: its props are kept apart, and a record that
   * lists them again replaces what was known of them.
   */
  setPlayerInfo(record: SdhUserRecord): void {
    this.DeletePlayerInfo(record.index);
    this.room.users.push({ ...record, sex: record.sex === WOMAN ? WOMAN : MAN });
    if (record.index === this.room.me && record.prop_data) this.room.props = [...record.prop_data];
  }
  getPlayerInfo = (chair: number) => this.room.users.find((user) => user.index === chair);
  DeletePlayerInfo(chair: number): void {
    this.room.users = this.room.users.filter((user) => user.index !== chair);
  }
  getPlayerSex = (chair: number) => this.getPlayerInfo(chair)?.sex;
  getBankerPlayerSex = () => this.getPlayerSex(this.round.banker);
  getCurPlayerGoldNum = (chair: number) => this.getPlayerInfo(chair)?.score ?? 0;
  setRefreshPlayerGoldNum(chair: number, score: number): void {
    const user = this.getPlayerInfo(chair);
    if (user) user.score = score;
  }

  /** Where the player sees a chair: the next one sits to the right. Of three players nobody sits opposite. */
  SwitchChairID(chair: number, count: number = SDH_Global.SDH_MAX_COUNT): number {
    const seat = (chair - this.room.me + count) % count;
    return count === 3 && seat === 2 ? SDH_Global.PLAYER_LEFT : seat;
  }

  // The player's own props
  setPlayerProp = (prop: SdhProp) => this.room.props.push(prop);
  /** True while a prop that is bought for a time is in force. */
  getPlayerPropTime = (id: number) =>
    this.room.props.some(
      (prop) => prop.prop_id === id && prop.effective_mode === 0 && prop.valid_seconds > 0,
    );
  /** How many pieces of a prop are left. */
  getPlayerPropCount = (id: number) => this.pieces(id)[0]?.prop_count ?? 0;
  setPlayerPropCount(id: number, count: number): void {
    for (const prop of this.pieces(id)) prop.prop_count = count;
  }

  private pieces(id: number): SdhProp[] {
    return this.room.props.filter(
      (prop) => prop.prop_id === id && prop.effective_mode === 1 && prop.prop_count > 0,
    );
  }
}

/** A count that a message may lack. */
const countOr = (value: unknown, otherwise: number): number =>
  typeof value === "number" && value >= 0 ? value : otherwise;
