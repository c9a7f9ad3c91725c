/*
 * Maps the sub type of a gold room to the fixed parameters it is played with. The option tables
 * are imported as types alone, so their keys and values are checked at compile time without
 * loading the tables.
 */
import { MahjongSubGame } from "#protocol/const";
import type { OptionTable, ParamsOf } from "../../shared/options/table";
import type csmj from "../options/csmj";
import type dtgsjmj from "../options/dtgsjmj";
import type hzmj from "../options/hzmj";
import type sxtdhmj from "../options/sxtdhmj";
import type zzmj from "../options/zzmj";
import type { MahjongParams } from "./params";

/**
 * Partial, so that an entry may name just the parameters it sets.
 */
type Some<Table extends OptionTable> = Partial<ParamsOf<Table>>;

const { ZZMJ, HZMJ, CSMJ, CSMJ_JD, SXTDHMJ, DTGSJMJ } = MahjongSubGame;

/** The classic game shows only the four oldest hands, and its birds double. */
const CHANGSHA_CLASSIC: Some<typeof csmj> = {
  play_lls: 1,
  play_qys: 1,
  play_bbh: 1,
  play_sx: 1,
  zhuang_xian: 1,
  zha_niao: 1,
  zha_niao_num: 2,
  zha_niao_type: 1,
  feng_ding_42: 42,
};
/**
 * The spread must come first: `zha_niao_type` is 1 in the classic set, and the 0 at the end
 * replaces it. A change to the classic set reaches this one too, unless it is overridden here.
 */
const CHANGSHA_TODAY: Some<typeof csmj> = {
  ...CHANGSHA_CLASSIC,
  play_jjg: 1,
  play_st: 1,
  play_yzn: 1,
  play_jtyn: 1,
  play_yzh: 1,
  play_mhsn: 1,
  play_ztlls: 1,
  play_ztsx: 1,
  zha_niao_type: 0,
};

/** How gold rooms are played, by the server's sub type. */
export const goldParams: Readonly<Record<number, MahjongParams>> = {
  [ZZMJ]: { can_dian_pao: 1, can_qi_xiao_dui: 1, niao_num: 2 } satisfies Some<typeof zzmj>,
  [HZMJ]: { can_dian_pao: 1, can_qi_xiao_dui: 1, ma: 2 } satisfies Some<typeof hzmj>,
  [SXTDHMJ]: { haozi: 0, yipaoduoxiang: 1 } satisfies Some<typeof sxtdhmj>,
  [DTGSJMJ]: { qi_dui: 1, shi_san_yao: 1, yi_pao_duo_xiang: 1 } satisfies Some<typeof dtgsjmj>,
  [CSMJ]: CHANGSHA_TODAY,
  [CSMJ_JD]: CHANGSHA_CLASSIC,
};
