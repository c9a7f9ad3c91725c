import { escapeRich } from "#engine";
import type { News } from "#protocol/bodies/lobby";

/** Kinds of news in the server's numbers. */
const Kind = { NOTICE: 1, GOLD_WON: 2, TABLE_NOTICE: 3, CARD_BOUGHT: 4 } as const;

/** A line for the marquee. */
export interface Notice {
  /** with colours */
  text: string;
  /** how long it runs, and how long nothing follows */
  seconds: number;
  pause: number;
  /** how often it's still to be shown */
  times: number;
  begin: number;
  end: number;
  /** Not for the lobby. */
  onlyAtTables: boolean;
}

const RUN_SECONDS = 8;
/** Longer texts run longer. */
const CHARACTERS_PER_SECOND = 4;
const USUAL_LENGTH = 40;
const PAUSE_SECONDS = 2;

/** Colours of a line: what is said, who it's about, where it was. */
const SAID = "CADCE8";
const WHO = "F4D24A";
const WHERE = "4EE2F8";

/** Names and texts come from others: their marks are shown and not obeyed. */
const line = (...parts: readonly [color: string, text: string][]): string =>
  parts.map(([color, text]) => `<color=#${color}>${escapeRich(text)}</color>`).join("");

/** The line that tells a piece of news; null for kinds that this client doesn't know. */
export function noticeOf(news: News): Notice | null {
  const { text = "", username = "", game_name = "", room_name = "", gold = 0, moon_card = "" } = news;
  const once = { seconds: RUN_SECONDS, pause: PAUSE_SECONDS, times: 1, begin: 0, end: 0 };
  switch (news.type) {
    case Kind.NOTICE:
    case Kind.TABLE_NOTICE: {
      const { interval = 0, loop = -1, begin_time: begin = 0, end_time: end = 0 } = news;
      return {
        text: escapeRich(text),
        seconds: text.length > USUAL_LENGTH ? text.length / CHARACTERS_PER_SECOND : RUN_SECONDS,
        pause: interval / 1000,
        times: loop < 0 ? Number.POSITIVE_INFINITY : Math.max(1, loop),
        begin,
        end,
        onlyAtTables: news.type === Kind.TABLE_NOTICE,
      };
    }
    case Kind.GOLD_WON: {
      const room = `${game_name}--${room_name}`;
      const won = line([SAID, "恭喜玩家 "], [WHO, username], [SAID, " 在 "], [WHERE, room], [SAID, " 赢得 "]);
      return { ...once, text: won + line([WHO, `${gold} 金币`]), onlyAtTables: true };
    }
    case Kind.CARD_BOUGHT: {
      const bought = line([SAID, "恭喜玩家 "], [WHO, username], [SAID, " 充值 "], [WHERE, moon_card]);
      return { ...once, text: bought, onlyAtTables: false };
    }
    default:
      return null;
  }
}

/** Gold that others win is told beside what runs already; all other news takes its place. */
export const addsToOthers = ({ type }: News): boolean => !type || type === Kind.GOLD_WON;
