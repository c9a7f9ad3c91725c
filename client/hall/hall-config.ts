import { type AllGameID, gameByID } from "#protocol/const";

/** How the lobby shows a game in one of its places. */
export interface GameLook {
  name: string;
  /** the cards or tiles on its picture, by their codes */
  cards: readonly number[];
}

/** What stands on tabs, buttons and headings, out of the games' own declarations (`#protocol/games`). */
export const HallConfig = {
  /** In the create-room dialog. */
  getGameSrfUIBySubID(subID: AllGameID): GameLook | undefined {
    const game = gameByID(subID);
    return game && { name: game.friendsName, cards: game.cards };
  },

  /** Where gold rooms are chosen. */
  getGameRoomUIBySubID(subID: AllGameID): GameLook | undefined {
    const game = gameByID(subID);
    return game && { name: game.goldName, cards: game.cards };
  },
};
