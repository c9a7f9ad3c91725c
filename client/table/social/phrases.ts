import { BundleInfo } from "#client/config/bundle-info";

/** What players of a game can say with one press, by the keys under which the chat sends it. */
export interface Phrases {
  texts: Readonly<Record<string, string>>;
  /** Where their voices are: the key follows. */
  bundle: string;
  man: string;
  woman: string;
}

export const phrases: Readonly<Record<string, string>> = {
  1: "大家好，很高兴见到各位!",
  2: "你的牌打的太好了",
  3: "哈哈，手气真好",
  4: "快点吧，我等到花儿都谢了",
  5: "不要走，决战到天亮",
  6: "今天真高兴",
  7: "怎么又断线了，网络怎么这么差啊",
  8: "君子报仇，十盘不算晚",
  9: "打错了，呜呜.",
  10: "各位真不好意思，我得离开一会儿",
  11: "再见了，我会想念大家的.",
};

/** Those of all games that bring none of their own. */
export const usualPhrases: Phrases = {
  texts: phrases,
  bundle: BundleInfo.GAME,
  man: "res/sounds/quickchat/m/",
  woman: "res/sounds/quickchat/w/",
};
