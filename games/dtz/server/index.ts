/*
 * Describes the game to the server: its types, table sizes, gold room, how a room is opened and
 * how a bot thinks. The thinking starts from nothing but the round and options it is handed, so
 * company and deck are worked out anew.
 */
import { DTZSubGame, MainIDGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { companyOf } from "../../shared/poker/rules/sides";
import { dtzMessages } from "../messages";
import { type DTZOptions, type DtzParams, dealOf, goldOptions, inTeams } from "../rules/room";
import type { DtzRound } from "../rules/round";
import { chooseCards } from "./bot";
import { Datongzi } from "./datongzi";

const game: ServerGame<DtzParams> = {
  mainType: MainIDGame.GT_DATONGZI,
  subTypes: Object.values(DTZSubGame),
  players: [3, 2, 4],
  phrases: 17,
  // Copied, so that changing a room's parameters leaves the shared defaults alone.
  gold: () => ({ players: 3, params: { ...goldOptions } }),
  think({ round, options }: { round: DtzRound; options: DTZOptions }) {
    const players = round.hands.length;
    const company = companyOf(players, inTeams(players, options));
    const { deck } = dealOf(players, options);
    return [dtzMessages.play, { cards: chooseCards(round, { deck, room: options, company }) }];
  },
  open: (table) => new Datongzi(table),
};

export default game;
