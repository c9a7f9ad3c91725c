import { optionTableOf } from "#games/option-tables";
import { refusedOption } from "#games/shared/options/refusing";
import { roomOptions } from "#games/shared/options/sending";
import { noParams, type OptionTable } from "#games/shared/options/table";
import type { RoomParams } from "#protocol/bodies/rooms";
import type { Body } from "#protocol/codec";
import { gameOf } from "#protocol/const";
import type { RoomOptions, ServerGame } from "../game";
import { numberIn, Refusal, record, whole } from "../read";

/** More rounds than any dialog offers. */
const MOST_ROUNDS = 100;

const tableOf = (mainType: number, subType: number): OptionTable | undefined =>
  optionTableOf(gameOf(mainType, subType)?.subID);

/**
 * The options of any room, as its game's table allows them, and in numbers: those that a player sends, that a gold level
 * has, or that an older version has kept. Whatever is missing or unknown is as usual.
 */
export function roomParams(mainType: number, subType: number, params: object): RoomParams {
  const table = tableOf(mainType, subType);
  const numbers = Object.entries(params).flatMap(([key, value]) => {
    const number = numberIn(value);
    return number === null ? [] : [[key, number] as const];
  });
  return { ...noParams, ...Object.fromEntries(numbers), ...(table && roomOptions(table, params as Body)) };
}

/** Reads what a player wants to play. What can't be played is refused by its name. */
export function readRoomOptions(game: ServerGame, subType: number, request: Body): RoomOptions {
  const { mainType } = game;
  const table = tableOf(mainType, subType);
  const sent = record(request.params);
  // The game will read them as numbers.
  if (Object.values(sent).some((value) => value !== null && typeof value === "object")) throw new Refusal();
  const refused = table && refusedOption(table, sent);
  if (refused) throw new Refusal(`暂不支持“${refused}”`);
  const params: RoomParams & { total_ju?: number; count_limit?: number } = roomParams(
    mainType,
    subType,
    sent,
  );
  // Who has chosen nothing sends 0, "0" or an empty text.
  const players = params.count_limit || game.players[0]!;
  const wanted = numberIn(sent.count_limit) || players;
  // Some dialogs keep the choice among the options and send the same number beside them every time.
  const rounds = numberIn(sent.total_ju) || numberIn(request.total_ju) || params.total_ju;
  const options: RoomOptions = {
    subType,
    players,
    rounds: whole(rounds ?? 0, 0, MOST_ROUNDS),
    params,
  };
  if (![players, wanted].every((count) => game.players.includes(count))) throw new Refusal("不支持该人数");
  game.check?.(options);
  return options;
}

/** What a point is worth in a room, where its players can choose it; otherwise 0. */
export function baseScoreOf({ mainType }: ServerGame, { subType, params }: RoomOptions): number {
  const row = tableOf(mainType, subType)?.rows.find(({ title }) => title === "底分");
  const key = row?.amount?.key ?? row?.choices[0]?.key;
  return (key && (params as Readonly<Record<string, number>>)[key]) || 0;
}
