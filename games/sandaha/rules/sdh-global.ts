/** Colour bits of a card, and the trump choice of a round. */
export const SDH_Color = {
  SDH_FANG_COLOR_VALUE: 0x00,
  SDH_MEI_COLOR_VALUE: 0x10,
  SDH_RED_COLOR_VALUE: 0x20,
  SDH_BLACK_COLOR_VALUE: 0x30,
  /** The jokers; the colour that all trumps share; as a choice: no suit is trump (二七鬼: 五色). */
  SDH_MAIN_COLOR_VALUE: 0x40,
  /** 二七鬼 only, 四色: there are no trumps at all. */
  SDH_NO_MAIN_COLOR_VALUE: 0x50,
} as const;

/** The forms in which cards are played. */
export const SDHLogic = {
  CT_ERROR: 0,
  CT_SINGLE: 1,
  CT_DOUBLE: 2,
  /** A tractor: two or more pairs in a row. */
  CT_DOUBLE_LINE: 3,
  /** Several trumps thrown at once, pairs only. */
  CT_THROW_DOUBLE: 4,
  CT_THROW_SINGLE: 5,
} as const;

/** The constants that the whole family shares, server included. */
export const SDH_Global = {
  SDH_TYPE_CHANGSHA_1: 1,
  SDH_TYPE_CHANGSHA_2: 2,
  SDH_TYPE_CHANGSHA_2_NS: 22,
  SDH_TYPE_XIANG_TAN: 3,
  SDH_TYPE_XIANG_TAN_NS: 33,
  SDH_TYPE_27KING: 4,
  SDH_TYPE_27KING_NS: 44,
  SDH_TYPE_HYSDH: 7,
  SDH_TYPE_ZZEQG: 11,
  SDH_TYPE_YUEYANG: 12,
  SDH_TYPE_YUEYANG_NS: 122,
  SDH_TYPE_NANXIANMOLIUZI: 13,
  SDH_TYPE_ZZEQGEX: 112,

  // How a round ended
  END_TYPE_NORMAL: 0,
  END_TYPE_GIVE_UP: 1,
  END_TYPE_FORCE_SURRENDER: 2,
  END_TYPE_APPLY_SURRENDER: 3,
  END_TYPE_LOSE_HALFWAY: 4,
  END_TYPE_DISMISS: 5,
  END_TYPE_NO_TRUMP_CARD: 8,

  // Why a play was refused
  NO_ERROR: 0,
  ERROR_CARD_NOT_EXIST: 1,
  ERROR_CARD_TYPE_ERROR: 2,
  ERROR_THROW_FAILED: 3,
  ERROR_CARD_NOT_ENOUGH: 4,
  ERROR_CARD_COLOR_ERROR: 5,
  ERROR_PAIR_EXIST: 6,
  ERROR_SERIAL_PAIR_EXIST: 7,
  ERROR_SAME_COLOR_CARD_EXIST: 8,

  // Props and the answers to their use
  PROP_ID_CARD_RECORDER: 0,
  PROP_ID_PERSPECTIVE: 1,
  PROP_MSG_NO_DIAMOND_NOT_ENOUGH: 1,
  PROP_MSG_NO_NOT_AVAILABLE: 2,
  PROP_MSG_NO_ALREADY_USED: 3,
  PROP_MSG_NO_EXCHANGEABLE: 4,
} as const;
