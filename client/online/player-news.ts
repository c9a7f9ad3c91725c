/*
 * Copies what the server sends about the player into the session and configuration records that
 * the rest of the client reads. The scene's listener collects `handlers` and passes each message
 * on; short ones are stored in place, while the user record and the channel configuration have
 * methods of their own. In the other direction, `start` asks the server again when a card or prop
 * has ended. Some messages replace a record and others only add to it, so missing fields don't
 * mean the same everywhere.
 */
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { HostConfig } from "#client/config/host-config";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { TaskInfo } from "#client/session/task-info";
import { guarded } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { ChannelConfig } from "#protocol/bodies/login";
import { ErrNo, getPropType, NetId, PROP_NTYPE } from "#protocol/const";
import { HallAPI } from "./hall-api";
import type { Handlers } from "./handlers";
import { Part } from "./scene-listener";

/** The player's records, which the server sends after a login and whenever they change. */
export class PlayerNews extends Part {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_LOAD_USER_DATA]: (data) => this.netSyncUserData(data),
      [NetId.S2C_CHANNEL_ROOM_CNF]: (message) => this.netChannelRoomCNF(message),
      [NetId.S2C_NOTIFY_GAME_FALG]: (flags) => (LoginInfo.notifyGameFlag = flags),
      [NetId.S2C_GET_REDDOT]: ({ cnf }) => {
        // An answer without `cnf` leaves the earlier value standing.
        if (cnf) LoginInfo.redDot = cnf;
      },
      /** A player with a pack for beginners is shown around in the lobby. */
      [NetId.S2C_GIFT_PACK_NOVICE_INF]: (pack) => (LoginInfo.novice_pack = pack),
      [NetId.S2C_MOON_CARD_INFO]: (cards) => (LoginInfo.moonCardInfo = cards),
      [NetId.S2C_USER_MOON_CARD]: (cards) => LoginInfo.updateLoginInfoUserMoonCardDatas(cards),
      [NetId.S2C_USER_PROP_UPDATE]: ({ user_prop_data }) => (PropInfo.allPropInfo = user_prop_data),
      // Unlike the update above, which replaces the whole record, this one adds to it; a missing
      // list adds nothing.
      [NetId.S2C_USER_PROP_INFO]: ({ user_prop_data }) => PropInfo.addProp(user_prop_data ?? []),
      // Only emojis whose prop type is PROP_PRAY are kept. A missing list counts as empty and so
      // clears what was there.
      [NetId.S2C_CONFIG_GAME_EMOJI]: ({ emoji_list = [] }) =>
        (PropInfo.prayInfo = emoji_list.filter(
          ({ prop_id }) => getPropType(prop_id) === PROP_NTYPE.PROP_PRAY,
        )),
      [NetId.S2C_GET_TASK_INFO]: ({ task_info = [] }) => {
        const byUsing = task_info.filter(({ task_key }) => task_key === "user_actions_daily_award");
        TaskInfo.initUserActionTaskInfo(byUsing);
      },
      [NetId.S2C_SIGNATURE]: ({ code, signature }) => {
        // The signature is a field of the user record, so it's dropped when no such record has
        // been stored yet.
        if (code === ErrNo.OK && LoginInfo.userData) LoginInfo.userData.signature = signature;
      },
    };
  }

  override start(): void {
    // Both subscriptions are made in the listener's name, not the part's. They are in place before
    // the scene takes its first message, since parts start before `listenMessage`.
    LoginInfo.dispatch.on(this.listener, LoginInfo.Event.MONTH_CARD_ENDED, HallAPI.getUserMoonCard);
    PropInfo.dispatch.on(this.listener, PropInfo.Event.PROP_ENDED, HallAPI.getUserProps);
  }

  netSyncUserData(data: BodyOf<typeof NetId.S2C_LOAD_USER_DATA>): void {
    // Stored before the skins are parsed, so that a bad skin text can't hold back the rest of the
    // record.
    LoginInfo.userData = data;
    // An empty skin text is read as an empty object and does replace the chosen skins; only a text
    // that gives nothing usable leaves them.
    const skins = guarded("The player's skins can't be read", () => JSON.parse(data.skin || "{}"));
    if (skins) PropInfo.propSkin = skins;
  }

  netChannelRoomCNF(config: ChannelConfig): void {
    HostConfig.setAllGameCfg(config);
    GameSwitchConfig.setGameSwitchItems(config);
    LoginInfo.voiceToken = config.voice_token ?? "";
    // With `||`, a 0 or a missing number keeps the present value: 0 over 10 stays 10. The voice
    // token above is different and is emptied when missing.
    LoginInfo.game_continue_time = config.game_continue_time || LoginInfo.game_continue_time;
    PropInfo.game_expression_time = config.game_expression_time || PropInfo.game_expression_time;
    HostConfig.pochanGold = config.relief_cfg?.relief_limit || HostConfig.pochanGold;
    LoginInfo.ios_show_shop_num = config.ios_show_shop_num || LoginInfo.ios_show_shop_num;
    const gift = config.invite_award?.bind_gift?.[0];
    // Amount and name are both needed: 5 and "钻石" become "5钻石", while a gift lacking either leaves
    // the award as it was.
    if (gift?.award_num && gift.award_name) LoginInfo.inviteAward = `${gift.award_num}${gift.award_name}`;
    const award = config.ot_bind_config?.currencies?.[0];
    // Leaves the whole method, so settings that don't depend on a currency have to be handled
    // above this line.
    if (!award) return;
    // Replaces the gift text set just above, so a configuration with both ends with the currency's
    // amount.
    LoginInfo.inviteAward = award.max;
    LoginInfo.currency_id = award.currency_id;
  }
}
