/*
 * Puts a veil over the sample table, then a bubble and the chat panel. Both take their words from
 * the same phrases.
 */
import { Veil } from "../basics";
import { Bubble } from "../bubbles";
import { ChatPanel } from "../chat";
import { AtSide, CHAT_BUTTON, SampleTable } from "./sample";

/**
 * The bubble reads phrase 4, so that key has to stay.
 */
const PHRASES = {
  1: "大家好，很高兴见到各位!",
  2: "你的牌打的太好了",
  3: "哈哈，手气真好",
  4: "快点吧，我等到花儿都谢了",
  5: "不要走，决战到天亮",
  6: "今天真高兴",
  7: "怎么又断线了，网络怎么这么差啊",
  8: "君子报仇，十盘不算晚",
  9: "打错了，呜呜.",
};

/** What players say, and where they choose it. */
export default (
  <scene name="ChatScreen" width={1280} height={720}>
    <SampleTable />
    <Veil opacity={70} />
    <Bubble text={PHRASES[4]} x={-500} y={-88}>
      <AtSide side={-1} />
    </Bubble>
    <ChatPanel phrases={PHRASES} target={CHAT_BUTTON} />
  </scene>
);
