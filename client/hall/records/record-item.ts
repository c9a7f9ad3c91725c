import type { OfferedGame } from "#client/config/game-catalogue";
import { GameSound } from "#client/framework/game-sound";
import { showItems, showTexts } from "#client/framework/show";
import { Component } from "#engine";
import { AllGameID } from "#protocol/const";
import type { GameRecord } from "./game-record";
import { showPlayer } from "./player-score";
import { baseScoreText, hourText, linesFor, type Match } from "./room-log";

/** Heights of a row's heading and of each line of players. */
const HEADING = 56;
const LINE = 106;

/** A match with the game that it was, and the player in whose list it is. */
export interface ListedMatch extends Match {
  game: OfferedGame;
  uid: number;
}

/** A match in the record list. */
export class RecordItem extends Component {
  #dialog: GameRecord | null = null;
  #logDataID = 0;

  static heightFor(players: number): number {
    return HEADING + LINE * linesFor(players);
  }

  initData(match: ListedMatch, dialog: GameRecord): void {
    this.#dialog = dialog;
    this.#logDataID = match.log_data_id;
    const { game, players } = match;
    showTexts(this.node, {
      room: `房间号：${match.room_id}`,
      game: game.name,
      rounds: `${match.total_ju}/${match.all_ju}局`,
      difen: game.subID === AllGameID.SDH ? "" : baseScoreText(match.difen),
      time: hourText(match.start_time),
    });
    const best = players[0]?.score;
    showItems(this.node.need("players"), players, (node, player) => {
      showPlayer(node, player, `ID:${player.uid}`);
      node.need("dyj").active = best !== 0 && player.score === best;
    });
    const own = players.find(({ uid }) => uid === match.uid);
    this.setPlayerWinOrLoser(own && own.score >= 0);
  }

  /** Sets the seal; none for somebody who did not play. */
  setPlayerWinOrLoser(won: boolean | undefined): void {
    this.node.need("sheng").active = won === true;
    this.node.need("fu").active = won === false;
  }

  onSelDetaiRecord(): void {
    GameSound.playButtonClick();
    this.#dialog?.showRounds(this.#logDataID);
  }
}
