import { allGameDef, CurrencyNo, type Game, GameState, GameSwitchID, RoomType } from "#protocol/const";
import { FRIEND_GIFT } from "../economy/invitations";
import { POOR } from "../economy/relief";
import type { ServerGame } from "../game";

const isAlike = (one: Game, other: Game): boolean => one.name === other.name && one.note === other.note;

/**
 * What the lobby offers in one kind of room: of the games that this server plays. Of several that nobody could tell apart
 * it shows the first.
 */
const offered = (room: RoomType, served: readonly ServerGame[]) =>
  allGameDef
    .filter(({ rooms }) => rooms.includes(room))
    .filter(({ mainID, sub_type }) =>
      served.some(({ mainType, subTypes }) => mainType === mainID && subTypes.includes(sub_type)),
    )
    .filter((game, i, games) => games.findIndex((other) => isAlike(game, other)) === i)
    .map(({ mainID, sub_type }, i) => ({ mainID, sub_type, sortID: i + 1, state: GameState.normal }));

/** What costs money. */
const paid: readonly GameSwitchID[] = [GameSwitchID.eDailyPack, GameSwitchID.eYueKa];
/** These work the other way round: while they are hidden, month cards can be bought, and the first pack is for money. */
const paying: readonly GameSwitchID[] = [GameSwitchID.eYueKaGouMai, GameSwitchID.eGiftPackDiamond];

/** The configuration that every player gets after the login: games, features and a few numbers. */
export const channelConfig = (games: readonly ServerGame[], takesMoney: boolean) => ({
  allPrivateCfg: offered(RoomType.srf, games),
  allGoldCfg: offered(RoomType.gold, games),
  allBtnCfg: (takesMoney ? paying : paid).map((id) => ({ id, state: GameState.hide })),
  /** seconds */
  game_continue_time: 10,
  game_expression_time: 5,
  relief_cfg: { relief_limit: POOR },
  ot_bind_config: { currencies: [{ max: FRIEND_GIFT, currency_id: CurrencyNo.eCurrencyCard }] },
  ios_show_shop_num: 0,
});
