import { HostConfig } from "#client/config/host-config";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { withMinus } from "#client/framework/score-text";
import { Tools } from "#client/framework/tools";
import { ClipPlayer, Component, Label } from "#engine";
import type { GamePlayerData } from "./game-player-data";

/** A seat of the scene. It shows its player as they are, and nothing while nobody sits there. */
export class GamePlayer extends Component {
  /** The score is the player's gold. */
  forGold = false;

  #data: GamePlayerData | null = null;
  /** The text of the picture that is shown. */
  #head = "";

  get data(): GamePlayerData | null {
    return this.#data;
  }
  set data(data: GamePlayerData | null) {
    this.#data = data;
    this.refresh();
  }

  /** The others wait for this player. */
  set turn(turn: boolean) {
    this.node.need("turn").active = turn;
  }

  /** Something in the player's record has changed. */
  refresh(): void {
    const { data, node } = this;
    node.active = data !== null;
    if (!data) return;
    if (data.head !== this.#head) node.need("head", Head).headUrl = data.head;
    this.#head = data.head;
    node.need("nickbg/lbnick", Label).string = GlobalFunc.seatName(data.nick);
    node.need("nickbg/score", Label).string = withMinus(Tools.getShowGold(data.shownScore ?? data.score));
    const marks = {
      zb: data.ready,
      offline: data.offline,
      zhuang: data.zhuang,
      tuoguan: data.tuoguan,
      fz: data.master,
      deaf: data.deaf,
      pochan: this.forGold && data.score <= HostConfig.pochanShowGold,
    };
    for (const [name, shown] of Object.entries(marks)) node.need(name).active = shown;
    const voice = node.need("voice", ClipPlayer);
    if (voice.node.active === data.speaks) return;
    voice.node.active = data.speaks;
    if (data.speaks) voice.play("play_record", true);
  }
}
