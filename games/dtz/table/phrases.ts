import { BundleInfo } from "#client/config/bundle-info";
import type { Phrases } from "#client/table/social/phrases";

/** What players of Datongzi say with one press. */
export const dtzPhrases = {
  texts: {
    1: "接个电话，等我一下！",
    2: "你要么子?",
    3: "你管好自己!",
    4: "你能管么?",
    5: "你能走上游不?",
    6: "你牌好打么?",
    7: "牌不好打!",
    8: "让我来打!",
    9: "我先走，对你有用没有?",
    10: "我先走啦!",
    11: "要单张!",
    12: "要连对!",
    13: "要飞机!",
    14: "要多连队!",
    15: "要三个头!",
    16: "不要意思，又要第一了!",
    17: "快点，你在塞毛哦?",
  },
  bundle: BundleInfo.POKER,
  man: "res/sounds/dtz/man/voice",
  woman: "res/sounds/dtz/woman/voice",
} satisfies Phrases;
