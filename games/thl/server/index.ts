/*
 * Registers the game with the server: the rooms it allows, the settings of gold rooms, how a table
 * opens and how a bot's choice becomes an answer.
 */
import { MainIDGame, THLSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { companyOf } from "../../shared/poker/rules/sides";
import { goldOptions, type THLOptions, type ThlParams } from "../rules/room";
import type { ThlRound } from "../rules/round";
import { answerWith, chooseCards } from "./bot";
import { Tonghua } from "./tonghua";

const game: ServerGame<ThlParams> = {
  mainType: MainIDGame.GT_THL,
  subTypes: Object.values(THLSubGame),
  players: [3, 2, 4],
  gold: () => ({ players: 3, params: { ...goldOptions } }),
  think({ round, room }: { round: ThlRound; room: THLOptions }, random) {
    const players = round.hands.length;
    // Of the other hands `chooseCards` reads only the lengths, so zeros will do for them.
    return answerWith(chooseCards(round, { room, company: companyOf(players, players === 4), random }), room);
  },
  open: (table) => new Tonghua(table),
};

export default game;
