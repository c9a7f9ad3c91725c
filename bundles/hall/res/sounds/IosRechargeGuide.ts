import { calls } from "#engine";

export default calls("woman", {
  steps:
    "点击充值按钮，进入客服会话。发送右下角的图片，打开自动回复的充值链接，点击支付。付款后关闭充值页，返回游戏。",
});
