const WAN = 10_000;
const YI = 100_000_000;

type Amount = number | string;

/** Gold as the lobby shows it, cut and never rounded: 1.23万, 12.34万, 1.23亿. */
export const formatGold = (amount: Amount): string =>
  inUnits(amount, (gold, unit) => shortened(String(gold / unit)));

/** With at most one decimal of 万 and none of 亿: 1.2万, 2亿. */
export const formatGold2 = (amount: Amount): string =>
  inUnits(amount, (gold, unit) => {
    const parts = unit === YI ? 1 : 10;
    return String(Math.floor((gold * parts) / unit) / parts);
  });

/** The whole amount without its sign, in groups of three digits: 1,234,567. */
export const formatGold3 = (amount: Amount): string =>
  String(Math.abs(Number(amount))).replace(/\B(?=(\d{3})+$)/g, ",");

function inUnits(amount: Amount, written: (gold: number, unit: number) => string): string {
  const gold = typeof amount === "number" ? amount : Number.parseInt(amount, 10);
  if (gold >= YI) return `${written(gold, YI)}亿`;
  return gold >= WAN ? `${written(gold, WAN)}万` : String(gold);
}

/** Four or five characters, whichever leaves no point at the end and at most two decimals; without noughts there. */
function shortened(text: string): string {
  const point = text.indexOf(".");
  return String(Number(text.slice(0, point === 1 || point === 4 ? 4 : 5)));
}
