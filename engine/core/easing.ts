/** From the share of time that has passed to the share of the way: 0 gives 0, 1 gives 1. */
export type Ease = (time: number) => number;

/** The way back of an ease: slow where it was quick. */
const out =
  (ease: Ease): Ease =>
  (t) =>
    1 - ease(1 - t);

const inOut =
  (ease: Ease): Ease =>
  (t) =>
    t < 0.5 ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;

const OVERSHOOT = 1.70158;

const bounceOut: Ease = (t) => {
  if (t < 1 / 2.75) return 7.5625 * t * t;
  if (t < 2 / 2.75) return 7.5625 * (t - 1.5 / 2.75) ** 2 + 0.75;
  if (t < 2.5 / 2.75) return 7.5625 * (t - 2.25 / 2.75) ** 2 + 0.9375;
  return 7.5625 * (t - 2.625 / 2.75) ** 2 + 0.984375;
};

/** The shapes that begin slowly; each also comes as `...Out` (ends slowly) and `...InOut`. */
const quad: Ease = (t) => t * t;
const cubic: Ease = (t) => t ** 3;
const sine: Ease = (t) => 1 - Math.cos((t * Math.PI) / 2);
const back: Ease = (t) => t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
const bounce: Ease = out(bounceOut);

/** The eases that tweens know by name. */
export const easings = {
  linear: ((t) => t) as Ease,
  quadIn: quad,
  quadOut: out(quad),
  quadInOut: inOut(quad),
  cubicIn: cubic,
  cubicOut: out(cubic),
  cubicInOut: inOut(cubic),
  sineIn: sine,
  sineOut: out(sine),
  sineInOut: inOut(sine),
  backIn: back,
  backOut: out(back),
  backInOut: inOut(back),
  bounceIn: bounce,
  bounceOut,
  bounceInOut: inOut(bounce),
};

/** The name of an ease: `quadOut` begins quickly and ends slowly. */
export type EaseName = keyof typeof easings;
