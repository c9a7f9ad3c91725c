import type { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import type { MjRoundResult } from "../messages";
import { specialHands } from "../rules/hu-names";
import type { Stakes } from "../rules/stakes";
import { MIDDLE_CALL, MjCalls } from "./calls";
import { MjBirds } from "./drawings";
import { birdsOf } from "./result";

/** Seconds in which everybody looks at the open hands after all calls, and at the birds. */
const HANDS = 0.7;
const BIRDS = 1.5;

/**
 * How a round ends on the table: each winner's hand is called by its names, then the birds are turned up. False when
 * the table has been built anew meanwhile, or is no more.
 */
export async function showdown(table: GameTable, result: MjRoundResult, stakes: Stakes): Promise<boolean> {
  const { roomInfo } = table;
  const isThere = () => table.isValid && table.roomInfo === roomInfo;
  const calls = table.node.need("calls", MjCalls);
  const seats = table.part(Seats);
  const winners = result.players.flatMap(({ id, typ }) => {
    const seat = seats.getRelativeSelfPosition(id);
    const words = [result.dian_pao ? "胡" : "自摸", ...specialHands(typ)];
    return typ.length > 0 ? [{ seat, words, sex: seats.playerData.get(seat)?.sex }] : [];
  });
  if (winners.length > 0) calls.play("hu_pai_guang");
  if (winners.length !== 1) await calls.call(MIDDLE_CALL, winners.length > 1 ? "一炮多响" : "流局");

  const most = Math.max(0, ...winners.map(({ words }) => words.length));
  for (let i = 0; i < most && isThere(); i++)
    await Promise.all(
      winners.map(async ({ seat, words, sex }) => {
        const word = words[i];
        if (!word) return;
        calls.say(sex, word);
        await calls.call(seat, word);
      }),
    );
  if (!isThere() || !(await table.wait(HANDS)) || !isThere()) return false;

  const birds = birdsOf(result, stakes);
  if (birds.length === 0) return true;
  const shown = table.node.need("birds", MjBirds);
  shown.show(birds);
  shown.appear();
  return (await table.wait(BIRDS)) && isThere();
}
