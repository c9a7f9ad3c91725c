import { LoginInfo } from "#client/session/login-info";
import { Component } from "#engine";

/** Shines while the server says that something new waits there. */
export class HallRedDot extends Component {
  /** What the server calls it. */
  of = "";

  override onLoad(): void {
    LoginInfo.dispatch.on(this, LoginInfo.Event.REDDOT_STATE, () => this.#show());
    this.#show();
  }

  #show(): void {
    const { redDot } = LoginInfo;
    this.node.active = !!redDot?.some(({ name, state }) => name === this.of && state > 0);
  }
}

/** Shines while today's gift of a month card waits. */
export class MonthCardDot extends Component {
  override onLoad(): void {
    const show = (waits: boolean) => {
      this.node.active = waits;
    };
    LoginInfo.dispatch.on(this, LoginInfo.Event.monthCardRedDot, show);
    show(LoginInfo.monthCardRedDot);
  }
}
