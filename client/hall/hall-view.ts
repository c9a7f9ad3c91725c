import { Background } from "#client/framework/background";
import { PropInfo } from "#client/session/prop-info";
import { Component } from "#engine";
import { PropNo } from "#protocol/const";

/** Behind the lobby lies the view that the player has put on. */
export class HallView extends Component {
  override onLoad(): void {
    PropInfo.dispatch.on(this, PropInfo.Event.REFRSH_SKIN, () => this.#lay(true));
    this.#lay(false);
  }

  #lay(softly: boolean): void {
    const ground = this.node.need("", Background);
    const worn = PropInfo.propSkin?.bg ?? PropNo.ePropHallBg0;
    ground.lay(ground.has(worn) ? worn : PropNo.ePropHallBg0, softly);
  }
}
