/*
 * Shows a player whom they have brought, which level that makes, and what can be claimed for it.
 * On opening it asks for the config, whose answer asks for the guests, whose answer draws
 * everything through #refresh. A claim, for a guest or for a guest's task, ends in netAward, which
 * asks for the guests again, so the drawing follows the server and not the press.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { SDK } from "#client/platform/sdk";
import { LoginInfo } from "#client/session/login-info";
import type { GuestTask, InviteConfig, InvitedUser, ReferrerLevel } from "#protocol/bodies/invitations";
import type { Gift } from "#protocol/bodies/lobby";
import { NetId } from "#protocol/const";
import { getShareData } from "./invitation";
import { inviteAward } from "./invite";
import { TuiJianGuanTip } from "./tui-jian-guan-tip";

/** What a host has of a guest's task. */
export type TaskState = "open" | "reached" | "taken";

export interface ProgrammeFacts {
  uid: number;
  /** who brought the player; 0 when nobody did */
  host: number;
  award: string;
  guests: readonly InvitedUser[];
  tasks: readonly GuestTask[];
  /** null beyond all levels */
  level: ReferrerLevel | null;
  /**
   * Null at the last level, and also when no level fits the number of guests.
   */
  next: ReferrerLevel | null;
}

/**
 * With a condition_v of 10, a guest with 9 games is "open"; with 10 it is "reached", or "taken"
 * once task_info lists the node. A guest without games stays "open" even where the condition is 0.
 */
export function taskState({ games_num, task_info = [] }: InvitedUser, task: GuestTask): TaskState {
  if (games_num <= 0 || games_num < task.condition_v) return "open";
  return task_info.includes(task.node) ? "taken" : "reached";
}

/** Where the players whom one has brought are counted, and what they bring is claimed. */
export class TuiJianGuan extends LobbyDialog<ProgrammeFacts> {
  static override __path = "res/prefabs/dialog/tuiJianGuan/tuiJianGuan";
  static override __bundle = BundleInfo.HALL;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_INVITE_GET_CONFIG]: ({ config }) => {
        this.#config = config;
        // Both answers are needed for a drawing, and #refresh returns early without the config, so
        // the guests are asked for second.
        this.ask(NetId.S2C_INVITE_GET_USERS, HallAPI.getInviteGetUsers);
      },
      [NetId.S2C_INVITE_GET_USERS]: ({ inviters = [] }) => {
        this.#guests = inviters;
        this.#refresh();
      },
      [NetId.S2C_INVITE_GET_USER_AWARD]: (message) => this.netAward(message),
      [NetId.S2C_INVITE_GET_TASK_AWARD]: (message) => this.netAward(message),
    };
  }

  #config: InviteConfig | null = null;
  #guests: readonly InvitedUser[] = [];

  override onLoad(): void {
    super.onLoad();
    // The uid and the host come from the login data, so a change there draws the dialog again with
    // the guests it already has.
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, () => this.#refresh());
    this.ask(NetId.S2C_INVITE_GET_CONFIG, HallAPI.getInviteGetConfig);
  }

  /**
   * When both are there, the award is shown and the message is not. The guests are asked for again
   * even after a refusal.
   */
  netAward({ msg, award_info }: Gift): void {
    if (award_info) void popUpQueue.showAward(award_info);
    else if (msg) void showToast(msg);
    this.ask(NetId.S2C_INVITE_GET_USERS, HallAPI.getInviteGetUsers);
  }

  #refresh(): void {
    const { uid = 0, invite_id: host = 0 } = LoginInfo.userData ?? {};
    if (!this.#config) return;
    const { referrer, task: tasks } = this.#config;
    const count = this.#guests.length;
    // Both bounds count: with levels of 0 to 4 and 5 to 9, 5 guests give index 1. If none fits, at
    // is -1 and level becomes null; next needs its own check, as at + 1 would then point to the
    // first level.
    const at = referrer.findIndex(({ min_num, max_num }) => min_num <= count && count <= max_num);
    // Whoever brings something now comes first.
    const brings = (guest: InvitedUser) =>
      (guest.award_status === 0 && guest.currency_num > 0) ||
      tasks.some((task) => taskState(guest, task) === "reached");
    // Sorts a copy, so #guests keeps the server's order. The sort is stable, so that order also
    // holds within those who bring something and those who don't.
    const guests = [...this.#guests].sort((a, b) => Number(brings(b)) - Number(brings(a)));
    this.show({
      uid,
      host,
      award: inviteAward(),
      guests,
      tasks,
      level: referrer[at] ?? null,
      next: (at >= 0 && referrer[at + 1]) || null,
    });
  }

  sendInviteGetUserAward(_: unknown, id: string): void {
    GameSound.playButtonClick();
    // The button hands over the id as text, and the claim needs the guest's rank too. The id must
    // belong to one of #guests, or reading rank throws.
    const { rank } = this.#guests.find((guest) => guest.id === Number(id))!;
    this.claim(NetId.S2C_INVITE_GET_USER_AWARD, () => HallAPI.getInviteGetUserAward(Number(id), rank));
  }

  onRoundIconClicked(_: unknown, task: string): void {
    GameSound.playButtonClick();
    // The button's text holds the guest's uid and the task's node with a space between: "100007 2"
    // gives 100007 and 2.
    const [uid, node] = task.split(" ").map(Number) as [number, number];
    this.claim(NetId.S2C_INVITE_GET_TASK_AWARD, () => HallAPI.getInviteGetTaskAward(uid, node));
  }

  inviteFriend(): void {
    GameSound.playButtonClick();
    void SDK.sdkShare(getShareData());
  }

  onToBindInvite(): void {
    GameSound.playButtonClick();
    void openHallDialog("Invite");
  }

  async openTuiJianGuanTip(): Promise<void> {
    GameSound.playButtonClick();
    (await openDialog(TuiJianGuanTip))?.show(this.#config!.referrer);
  }
}
