/*
 * Pairs five step names with the spoken lines of a recharge.
 */
import { calls } from "#engine";

export default calls("woman", {
  step1: "点击充值按钮，进入客服会话",
  step2: "发送右下角的图片",
  step3: "打开自动回复的充值链接",
  step4: "点击支付按钮付款",
  step5: "关闭充值页，返回游戏",
});
