const REGISTERED = /^[\p{L}\p{N}_]{2,16}$/u;
/** The name of an account that a host has brought. Nobody can register it. */
const HOSTED = /^@[0-9a-z_-]{1,40}$/;
/** Letters for Unicode, but nobody sees them. */
const UNSEEN = /\p{Default_Ignorable_Code_Point}/gu;
/** What a name takes at a table, where a single sign may stand for a whole sentence. */
const LONGEST = 16;
const NAMELESS = "_";

const signsOf = (name: string): string[] => [...name.normalize("NFKC")];

export const isAccountName = (name: string): boolean => REGISTERED.test(name) || HOSTED.test(name);

/** Whether somebody can register it now. There are accounts from before with others. */
export const isNewName = (name: string): boolean =>
  REGISTERED.test(name) && name.search(UNSEEN) < 0 && signsOf(name).length <= LONGEST;

/** Two names that only differ in capitals or in the width of their letters are one. */
export const key = (name: string): string => name.normalize("NFKC").toLowerCase();

/** What the host calls the player; empty for whoever has an account of this server only. */
export const openidOf = ({ account }: { account: string }): string =>
  HOSTED.test(account) ? account.slice(1) : "";

/** Elsewhere people may call themselves what nobody could register here. */
export function nameFrom(said: string): string {
  if (said.includes("@")) return NAMELESS;
  const name = said
    .replace(UNSEEN, "")
    .replace(/[^\p{L}\p{N}_ ]/gu, "")
    .trim();
  return (signsOf(name).length <= LONGEST ? name : signsOf(name).slice(0, LONGEST).join("")) || NAMELESS;
}

/** A number may be somebody's phone: they log in with it, and nobody else is to read it. The house finds them a name. */
export const publicName = (name: string, uid: number): string =>
  /^[\p{N}_ ]+$/u.test(name) ? NICKNAMES[uid % NICKNAMES.length]! : name;

/** What the house calls its bots, and players who have no name of their own. */
export const NICKNAMES =
  "橘子洲头 岳麓山人 湘江夜渡 洞庭渔歌 浏阳烟花 辣椒炒肉 臭豆腐 糖油粑粑 张家界的猴 凤凰古城 衡山云海 爱晚亭 米粉加码 剁椒鱼头 沅江晚风 南岳香客 益阳竹海 常德牛肉粉 郴州雾漫 株洲快车".split(
    " ",
  );
