/** What is asked before the first card, of whom, and what follows from the answers. Seats count from 0. */
import type { Stakes } from "./scoring";

/** Where a round has come to, by the numbers that travel. */
export const BBTZGameTablestatus = {
  RESET_TABLE: 1,
  HAMMER: 2,
  DEAL: 3,
  KING_SHOOT: 4,
  BACK_SHOOT: 5,
  DOU_DAO: 6,
  LEI_DAO: 7,
  OUT_CARD_START: 9,
  FOLLOW: 10,
  OVER: 12,
} as const;
const Status = BBTZGameTablestatus;

export const Answer = { OPEN: -1, NO: 1, YES: 2 } as const;

/** What a player has said to each question, under the names that travel. */
export interface Said {
  isHammer: number;
  isShoot: number;
  isDouDao: number;
  isLeiDao: number;
}
export const nothingSaid: Said = {
  isHammer: Answer.OPEN,
  isShoot: Answer.OPEN,
  isDouDao: Answer.OPEN,
  isLeiDao: Answer.OPEN,
};

export const NOBODY = -1;

export interface Opening {
  readonly status: number;
  /** who holds the joker, and who banks */
  readonly king: number;
  readonly banker: number;
  readonly said: readonly Said[];
}

export const opened = (status: number = Status.RESET_TABLE): Opening => ({
  status,
  king: NOBODY,
  banker: NOBODY,
  said: [0, 1, 2].map(() => nothingSaid),
});

export interface Question {
  status: number;
  /** where the answer stands */
  field: keyof Said;
  yes: string;
  no: string;
  /** What it means, for who is asked. */
  about: string;
  isFor(seat: number, opening: Opening): boolean;
}

/** In the order in which they may come. */
export const QUESTIONS: readonly Question[] = [
  {
    status: Status.HAMMER,
    field: "isHammer",
    yes: "锤",
    no: "不锤",
    about: "锤了，自己这一局的输赢加倍",
    isFor: () => true,
  },
  {
    status: Status.KING_SHOOT,
    field: "isShoot",
    yes: "开枪",
    no: "投降",
    about: "天炸在您手上。开枪当庄，一个人打两个人",
    isFor: (seat, { king }) => seat === king,
  },
  {
    status: Status.BACK_SHOOT,
    field: "isShoot",
    yes: "反枪",
    no: "不反枪",
    about: "拿王的投降了。反枪当庄，一个人打两个人",
    isFor: (seat, { king }) => seat !== king,
  },
  {
    status: Status.DOU_DAO,
    field: "isDouDao",
    yes: "陡",
    no: "不陡",
    about: "陡了，和庄家的输赢加倍",
    isFor: (seat, { banker }) => seat !== banker,
  },
  {
    status: Status.LEI_DAO,
    field: "isLeiDao",
    yes: "反陡",
    no: "不反陡",
    about: "反陡，和陡了的人输赢再加倍",
    isFor: (seat, { banker }) => seat === banker,
  },
];

/** The question that is open, if any. */
export const questionIn = ({ status }: Opening): Question | undefined =>
  QUESTIONS.find((question) => question.status === status);

/** Whom everybody waits for. */
export function askedIn(opening: Opening): number[] {
  const question = questionIn(opening);
  if (!question) return [];
  return [0, 1, 2].filter(
    (seat) => question.isFor(seat, opening) && opening.said[seat]![question.field] === Answer.OPEN,
  );
}

/** Somebody has answered the open question. When nobody else has to, the round goes on to whatever follows. */
export function afterAnswer(opening: Opening, seat: number, answer: number): Opening {
  const { field } = questionIn(opening)!;
  const said = opening.said.map((before, i) => (i === seat ? { ...before, [field]: answer } : before));
  const now = { ...opening, said };
  return askedIn(now).length ? now : { ...now, ...whatFollows(now) };
}

function whatFollows({ status, king, said }: Opening): Partial<Opening> {
  const { YES } = Answer;
  switch (status) {
    case Status.HAMMER:
      return { status: Status.DEAL };
    case Status.KING_SHOOT:
      return said[king]!.isShoot === YES
        ? { status: Status.DOU_DAO, banker: king }
        : { status: Status.BACK_SHOOT };
    case Status.BACK_SHOOT: {
      const banker = [king + 1, king + 2].map((seat) => seat % 3).find((seat) => said[seat]!.isShoot === YES);
      return banker === undefined ? { status: Status.OVER } : { status: Status.DOU_DAO, banker };
    }
    case Status.DOU_DAO:
      return {
        status: said.some(({ isDouDao }) => isDouDao === YES) ? Status.LEI_DAO : Status.OUT_CARD_START,
      };
    default:
      return { status: Status.OUT_CARD_START };
  }
}

/** What a player has said last, as the others still hear it. 锤 is settled when the cards come. */
export function lastWords(opening: Opening, seat: number): { text: string; isBold: boolean } | null {
  const { status, said } = opening;
  const question = QUESTIONS.findLast(
    (one) =>
      one.status <= status &&
      (one.status > Status.HAMMER || status === Status.HAMMER) &&
      one.isFor(seat, opening) &&
      said[seat]![one.field] !== Answer.OPEN,
  );
  if (!question) return null;
  const isBold = said[seat]![question.field] === Answer.YES;
  return { text: isBold ? question.yes : question.no, isBold };
}

/** Both others want to bank for who has surrendered: it is the next one after that player who does. */
export const wantBoth = ({ king, said }: Pick<Opening, "king" | "said">): boolean =>
  said.every(({ isShoot }, seat) => (isShoot === Answer.YES) === (seat !== king));

/** What stays at a seat until the round ends: a sign for each yes. Of two who wanted to bank, one does. */
export const sealsOf = (
  { isHammer, isShoot, isDouDao, isLeiDao }: Said,
  seat: number,
  banker: number,
): string[] => {
  const banks = banker === NOBODY || banker === seat;
  const answers = { 锤: isHammer, 枪: banks ? isShoot : Answer.NO, 陡: isDouDao, 反: isLeiDao };
  return Object.entries(answers).flatMap(([seal, answer]) => (answer === Answer.YES ? [seal] : []));
};

/** What the round is played for. Whoever has surrendered stands for the banker. */
export function stakesOf({ king, banker, said }: Opening): Stakes {
  const saidYes = (field: keyof Said) => said.map((answers) => answers[field] === Answer.YES);
  return {
    banker: banker === NOBODY ? king : banker,
    hammered: saidYes("isHammer"),
    dou: saidYes("isDouDao"),
    counterDou: saidYes("isLeiDao").includes(true),
    backShot: banker !== NOBODY && banker !== king,
  };
}
