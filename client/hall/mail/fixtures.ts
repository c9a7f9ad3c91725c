/*
 * Sample mails made by one helper, in different states, some with currencies or a prop in them and
 * some empty.
 */
import { type Mail, MailState } from "#protocol/bodies/economy";

/**
 * A currency is told by award_currency_id, while the clock below has an award_prop_id instead.
 */
const gold = { award_currency_id: 2, award_name: "金币", award_num: 20_000 };
const diamonds = { award_currency_id: 1, award_name: "钻石", award_num: 20 };
const clock = { award_prop_id: 2113, award_name: "樱花闹钟(7天)", award_num: 1 };
const txt =
  "亲爱的橘子洲头：\n　　昨晚的维护比预计多用了40分钟，耽误您打牌了，很抱歉。附上一点心意，请在30天内领取。祝您新年手气旺！";

/**
 * The time falls by 90,000 with each id, so mail 1 is the newest and no two are equal: id 2 gives
 * 1_798_520_000.
 */
const mail = (id: number, title: string, status: MailState, award_info: Mail["award_info"] = []): Mail => ({
  id,
  title,
  txt,
  status,
  award_info,
  create_time: 1_798_700_000 - id * 90_000,
});

/** New and old, full and empty. */
export const someMails: readonly Mail[] = [
  mail(1, "元旦快乐！新年第一份红包", MailState.ST_UNREAD, [gold]),
  mail(2, "维护补偿，感谢耐心等待", MailState.ST_UNDRAW, [gold, diamonds, clock]),
  mail(3, "您邀请的“湘水渔翁”加入了游戏", MailState.ST_READED),
  mail(4, "三打哈争霸赛：第12名的奖励", MailState.ST_DRAWED, [gold]),
  mail(5, "欢迎来到三打哈，新手指南请收好", MailState.ST_READED),
  mail(6, "请查收本周的比赛安排", MailState.ST_READED),
];
