/*
 * Lays out the invitation dialog: the player's level on a card at the left, the invited guests in
 * a scrolling list at the right. `TuiJianGuan` hands its facts to `draw`, and they go down as
 * plain props, so the layout keeps no state of its own. Presses go the other way: a button names
 * its handler in a string and passes the guest, or the guest and the task, as text in `data`. The
 * samples at the end fill the shared `LoginInfo` first and then emit two server messages,
 * configuration before guests.
 */
import { currencyIcon } from "#bundles/hall/thing";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton, TextButton } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { GoodsCard, Medal, Price, Stage } from "#bundles/kit/goods";
import { Nothing } from "#bundles/kit/lists";
import { Tag } from "#bundles/kit/marks";
import { DialogFrame, ListRow } from "#bundles/kit/paper";
import { Avatar } from "#bundles/kit/players";
import { ink, sides } from "#bundles/kit/theme";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import {
  type ProgrammeFacts,
  type TaskState,
  TuiJianGuan,
  taskState,
} from "#client/hall/invite/tui-jian-guan";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { Layout, Mask, ref, ScrollView, Sprite } from "#engine";
import type { GuestTask, InvitedUser } from "#protocol/bodies/invitations";
import type { UserData } from "#protocol/bodies/login";
import { gameCurrencyNo, NetId } from "#protocol/const";
import { HEADS, headAddress } from "#protocol/heads";

/**
 * Width of the guest column. Positions inside a row count from its middle, so `LIST / 2` is taken
 * off to measure from the column's left edge: the avatar at 60 - 395 = -335, the name at 112 - 395
 * = -283. The rows are 16 narrower than the column.
 */
const LIST = 790;

/** The level, and the way to the next one. */
const Level = ({ uid, host, award, guests, level, next }: ProgrammeFacts) => (
  <GoodsCard name="level" width={300} height={562} x={-424} y={-10}>
    <Stage mood="red" width={280} height={196} y={173} />
    <Medal mood="amber" width={128} y={180}>
      <Image picture={enamel("medal", 88)} />
    </Medal>
    <Text look="heading" string={level?.referrer_name ?? "推荐官"} y={46} />
    <Text look="note" string={`推荐值：${guests.length}`} y={8} />
    {level && (
      <Text
        string={`推广金：${level.currency_num}${gameCurrencyNo[level.currency_id]}/人`}
        bold
        color={ink.chosen}
        y={-30}
      />
    )}
    {level && next && (
      <Text
        look="note"
        string={`再邀请${level.max_num + 1 - guests.length}人晋级${next.referrer_name}`}
        y={-66}
        width={284}
        height={32}
        overflow="shrink"
      />
    )}
    <Divider width={250} y={-96} />
    <Text string={`我的邀请码 ${uid}`} bold y={-126} />
    <ActionButton name="invite" text="邀请好友" width={250} height={66} y={-184} onClick="inviteFriend" />
    {host ? (
      <Text look="note" string={`已绑定邀请码：${host}`} y={-250} />
    ) : (
      <TextButton name="bind" text={`有邀请码？领${award}`} width={270} y={-250} onClick="onToBindInvite" />
    )}
  </GoodsCard>
);

/**
 * The empty text of `open` is a signal: `Task` takes it as false and draws the price in its place.
 * With a word here, an open task would no longer show what it brings.
 */
const TASK_LOOKS: Readonly<Record<TaskState, { text: string; color: number }>> = {
  open: { text: "", color: ink.quiet },
  reached: { text: "领取", color: ink.chosen },
  taken: { text: "已领", color: sides.yes },
};

/** So many games of the guest, and what they bring. The whole card is the button. */
const Task = ({ guest, task }: { guest: InvitedUser; task: GuestTask }) => {
  // The state decides the card's look, its text and whether it can be pressed. Only a reached task
  // gets `onClick`; its `data` packs both numbers into one string, so guest 3 and node 1 give "3
  // 1". The handler depends on that order and on the space.
  const state = taskState(guest, task);
  // Only the first award is shown. An open task must have one, since the price reads it without a
  // check; a reached or taken task shows its word and doesn't touch it.
  const [award] = task.award;
  const { text, color } = TASK_LOOKS[state];
  return (
    <GoodsCard
      name={`task${task.node}`}
      width={112}
      height={92}
      look={state === "reached" ? "chosen" : state === "taken" ? "past" : "plain"}
      {...(state === "reached" && { onClick: "onRoundIconClicked", data: `${guest.id} ${task.node}` })}
    >
      <Text string={`${task.condition_v}局`} fontSize={22} y={24} />
      {text ? (
        <Text string={text} bold fontSize={24} color={color} y={-16} />
      ) : (
        <Price
          icon={currencyIcon(award!.award_currency_id)}
          text={GlobalFunc.formatGold(award!.award_num)}
          fontSize={22}
          y={-16}
        />
      )}
    </GoodsCard>
  );
};

/**
 * The order of the tests matters: a nonzero `award_status` wins over the amount, then an amount of
 * 0 means too few games, and only what is left gets the button. Status 0 with 30 to collect shows
 * "领30" and sends the guest's id as text. Without `user_info` the name and the head's address are
 * empty. The three task cards take 3 × 112 + 2 × 8 = 352 of the 356 units at the right; a fourth
 * would not fit.
 */
const Guest = ({ guest, tasks }: { guest: InvitedUser; tasks: readonly GuestTask[] }) => (
  <ListRow name={`guest${guest.id}`} width={LIST - 16} height={112}>
    <Avatar width={76} x={60 - LIST / 2}>
      <Head spHead={ref("head/picture", Sprite)} headUrl={guest.user_info?.head ?? ""} />
    </Avatar>
    <Text
      string={guest.user_info?.name ?? ""}
      bold
      align="left"
      x={112 - LIST / 2}
      y={18}
      width={156}
      height={34}
      overflow="shrink"
    />
    <Text look="note" string={`局数: ${guest.games_num}`} align="left" x={112 - LIST / 2} y={-20} />
    {guest.award_status !== 0 ? (
      <Tag text="已领取" mood="jade" x={-54} />
    ) : guest.currency_num === 0 ? (
      <Tag text="局数未满" mood="night" x={-54} />
    ) : (
      <ActionButton
        name="award"
        icon={currencyIcon(guest.currency_id)}
        text={`领${guest.currency_num}`}
        width={128}
        height={64}
        fontSize={26}
        x={-54}
        data={String(guest.id)}
        onClick="sendInviteGetUserAward"
      />
    )}
    <node width={356} height={92} x={206}>
      <Layout type="row" spacing={8} align="end" />
      {tasks.map((task) => (
        <Task guest={guest} task={task} />
      ))}
    </node>
  </ListRow>
);

/**
 * The guest area is 500 high, and the column inside grows with its rows. Four rows need 4 × 112 +
 * 3 × 10 + 12 = 490 and fit; a fifth makes it 612, and the list has to scroll. `ref("rows")` finds
 * the column by its name, so the two must change together. The notice about missing friends is
 * active only while the guest list is empty.
 */
const Content = (facts: ProgrammeFacts) => (
  <DialogFrame name="content" title="推荐官" width={1200} height={666} y={-13} onClose="onBtnClose">
    <Level {...facts} />
    <Text
      string="邀请玩家绑定，邀请和被邀请者都将获得奖励"
      align="left"
      x={-246}
      y={246}
      width={640}
      height={36}
      overflow="shrink"
    />
    <TextButton name="tip" text="说明" x={488} y={246} onClick="openTuiJianGuanTip" />
    <node name="guests" width={LIST} height={500} x={150} y={-42}>
      <Mask />
      <ScrollView content={ref("rows")} />
      <node name="rows" width={LIST}>
        <Layout type="column" spacing={10} across="center" fit="content" padding={{ top: 4, bottom: 8 }} />
        {facts.guests.map((guest) => (
          <Guest guest={guest} tasks={facts.tasks} />
        ))}
      </node>
    </node>
    <Nothing
      icon={enamel("megaphone", 104)}
      text="还没有邀请到好友，快把链接发给他们吧"
      x={150}
      y={-20}
      active={!facts.guests.length}
    />
  </DialogFrame>
);

export default (
  <node name="TuiJianGuan">
    <Question />
    <TuiJianGuan draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

/**
 * `slice` takes guests from these six, so a larger count still gives six.
 */
const names = ["洞庭秋月", "衡山听雨", "岳麓", "湘水渔翁", "橘子洲头", "浏阳河"];
/**
 * Returns a function, so the session stays untouched until a sample is run.
 */
const sample = (count: number) => () => {
  // Replaces the whole user data with two fields, hence the cast. With a count of 0 the
  // `invite_id` is 0 too, so the empty sample is also a player without an inviter.
  LoginInfo.userData = { uid: 100_008, invite_id: count ? 100_001 : 0 } as UserData;
  Object.assign(LoginInfo, { inviteAward: 30, currency_id: 1 });
  const delegate = SMessageControllerDelegate.getInstance();
  const level = { currency_id: 1 };
  // The two levels join without a gap, 0 to 4 and 5 to 19. `Level` counts up to `max_num + 1`:
  // with 3 guests on the first level, 4 + 1 - 3 = 2 are still wanted. The tasks ask for 10, 50 and
  // 100 games and bring 2000, 4000 and 6000.
  delegate.emit(NetId.S2C_INVITE_GET_CONFIG, {
    config: {
      referrer: [
        { ...level, min_num: 0, max_num: 4, referrer_name: "见习推荐官", currency_num: 30 },
        { ...level, min_num: 5, max_num: 19, referrer_name: "铜牌推荐官", currency_num: 40 },
      ],
      task: [10, 50, 100].map((condition_v, i) => ({
        condition_v,
        node: i + 1,
        award: [{ award_num: 2000 * (i + 1), award_currency_id: 2 }],
      })),
    },
  });
  // The formulas spread the guests over all three cases of the row: guest 0 has nothing to
  // collect, guests 1, 3 and 5 have collected, guests 2 and 4 get the button. Their games are 0,
  // 12, 48, 108, 192 and 300, on both sides of each task's condition. The remainder by `HEADS`
  // keeps the head's number below that count.
  delegate.emit(NetId.S2C_INVITE_GET_USERS, {
    inviters: names.slice(0, count).map((name, i) => ({
      id: i,
      rank: i + 1,
      award_status: i % 2,
      currency_num: i ? 30 : 0,
      currency_id: 1,
      games_num: 12 * i * i,
      task_info: i > 2 ? [1] : [],
      user_info: { uid: i, name, head: headAddress(i % HEADS) },
    })),
  });
};
export const samples = { none: sample(0), some: sample(6) };
