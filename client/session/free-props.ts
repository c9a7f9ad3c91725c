/*
 * Builds the fixed list of props that need no purchase, as full records of the kind that owned
 * props have. `free` fills in what they have in common, so an entry gives just its number, name
 * and description.
 */
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode, PropNo } from "#protocol/const";

/**
 * The zeros are there because the type asks for these fields; it's `effective_mode` that marks the
 * prop as free.
 */
const free = (prop_id: PropNo, prop_name: string, prop_describe: string): OwnProp => ({
  id: 0,
  prop_id,
  prop_name,
  prop_describe,
  prop_count: 0,
  effective_mode: EffectiveMode.eFree,
  valid_seconds: 0,
  end_date: 0,
  create_date: 0,
});

/** What everybody has. */
export const FREE_PROPS: readonly OwnProp[] = [
  free(PropNo.ePropEmojiZhaDan, "炸弹(免费)", "没人气的家伙，不值得浪费炮火"),
  free(PropNo.ePropEmojiTuoXie, "拖鞋(免费)", "干嘛这么想不开，要在脸上写个输字"),
  free(PropNo.ePropEmojiMeiGui, "玫瑰(免费)", "记住，玫瑰有刺"),
  free(PropNo.ePropEmojiGanBei, "干杯(免费)", "干了这杯，不醉不归"),
  free(PropNo.ePropEmojiFeiWeng, "飞吻(免费)", "kiss~"),
  free(PropNo.ePropEmojiEgg, "鸡蛋(免费)", "赏你个臭鸡蛋"),
  free(PropNo.ePropHead0, "默认相框", "牌桌上人人看得见"),
  free(PropNo.ePropGameBg0, "荷塘月色", "铺在您玩的每张牌桌上"),
  free(PropNo.ePropClock0, "默认闹钟", "牌桌上人人看得见"),
  free(PropNo.ePropHallBg0, "城市风光", "换一种大厅的风景"),
];
