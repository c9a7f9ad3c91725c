import type { CurrencyNo } from "../goods";
import type * as NetId from "../net-id";
import type { Gift } from "./lobby";

/** A level of those who bring friends, by how many they have brought. */
export interface ReferrerLevel {
  /** both inclusive */
  min_num: number;
  max_num: number;
  referrer_name: string;
  /** what a guest brings on this level */
  currency_num: number;
  currency_id: CurrencyNo;
}

/** What a host gets when a guest has played so many rounds. */
export interface GuestTask {
  condition_v: number;
  /** the task's own number */
  node: number;
  award: readonly { award_num: number; award_currency_id: CurrencyNo }[];
}

export interface InviteConfig {
  referrer: readonly ReferrerLevel[];
  task: readonly GuestTask[];
}

/** Somebody whom the player has brought. */
export interface InvitedUser {
  id: number;
  rank: number;
  /** 0 while the host has not taken the award for the guest */
  award_status: number;
  /** 0 while the guest has played too little to count */
  currency_num: number;
  currency_id: CurrencyNo;
  /** rounds against people or for gold */
  games_num: number;
  /** the tasks whose awards are taken */
  task_info?: readonly number[];
  user_info?: { uid: number; name: string; head: string };
}

/** Players bring their friends. */
export interface InvitationBodies {
  /** A code is a number; a short one goes into the second field. */
  [NetId.C2S_BIND_INVITE]: { invite_id: number; invite_good_id: number; invite_type: string };
  [NetId.S2C_BIND_INVITE]: { code?: string; msg?: string };
  [NetId.S2C_INVITE_GET_CONFIG]: { config: InviteConfig };
  [NetId.S2C_INVITE_GET_USERS]: { inviters?: readonly InvitedUser[] };
  [NetId.C2S_INVITE_GET_USER_AWARD]: { id: number; rank: number };
  [NetId.S2C_INVITE_GET_USER_AWARD]: Gift;
  [NetId.C2S_INVITE_GET_TASK_AWARD]: { uid: number; node: number };
  [NetId.S2C_INVITE_GET_TASK_AWARD]: Gift;
}
