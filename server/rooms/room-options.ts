import { optionTableOf } from "#games/option-tables";
import { refusedOption } from "#games/shared/options/refusing";
import { roomOptions } from "#games/shared/options/sending";
import type { Body } from "#protocol/codec";
import { gameOf } from "#protocol/const";
import type { RoomOptions, ServerGame } from "../game";
import { option, Refusal, record, whole } from "../read";

/** More rounds than any dialog offers. */
const MOST_ROUNDS = 100;

/** Options that every game has, since the server itself plays by them. */
const OWN: ReadonlySet<string> = new Set([
  ...["total_ju", "count_limit", "jiesan_type", "tuo_guan", "auto_time"],
]);

/** Reads what a player wants to play. What nobody has chosen is as usual; what can't be played is refused by its name. */
export function readRoomOptions(game: ServerGame, subType: number, request: Body): RoomOptions {
  const { plays } = game;
  const table = plays && optionTableOf(gameOf(game.mainType, subType)?.subID);
  const sent = record(request.params);
  // The game will read them as numbers.
  if (Object.values(sent).some((value) => value !== null && typeof value === "object")) throw new Refusal();
  const refused = table && refusedOption(table, sent, (key, value) => OWN.has(key) || plays!(key, value));
  if (refused) throw new Refusal(`暂不支持“${refused}”`);
  const params: Body = table ? { ...sent, ...roomOptions(table, sent) } : sent;
  // Some dialogs keep the choice among the options and send the same number beside them every time.
  const rounds = option(sent.total_ju) || option(request.total_ju) || option(params.total_ju);
  const options: RoomOptions = {
    subType,
    // Who has chosen nothing sends 0, "0" or an empty text.
    players: option(params.count_limit) || game.players[0]!,
    rounds: whole(rounds, 0, MOST_ROUNDS),
    params,
  };
  if (!game.players.includes(options.players)) throw new Refusal("不支持该人数");
  game.check?.(options);
  return options;
}

/** What a point is worth in a room, where its players can choose it; otherwise 0. */
export function baseScoreOf({ mainType }: ServerGame, { subType, params }: RoomOptions): number {
  const table = optionTableOf(gameOf(mainType, subType)?.subID);
  const row = table?.rows.find(({ title }) => title === "底分");
  const key = row?.amount?.key ?? row?.choices[0]?.key;
  return key ? option(params[key]) : 0;
}
