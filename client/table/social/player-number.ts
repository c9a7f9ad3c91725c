/**
 * The number under which others see a player: always the same for the same player and statistics, but not the one that
 * friends invite them by.
 */
export function playerNumber({
  uid,
  all_ju,
  win_ju,
  chairID,
}: {
  uid: number;
  all_ju: number;
  win_ju: number;
  chairID: number;
}): string {
  const head = Math.floor(uid / 10_000) + (all_ju % 28);
  const tail = Number(String(uid).slice(3)) + win_ju + chairID;
  const number = `${head}${String(tail).slice(0, 4)}`;
  const whole = number.length < 7 ? `${number}${chairID}` : number;
  return `${whole.slice(0, 3)}***${whole.slice(6)}`;
}
