/*
 * Wires up the hooks between platform, payments, messages, sound and login. Platform hooks are
 * optional, so a host without one is skipped. Most of what is set here are callbacks that run
 * later.
 */
import { HostConfig } from "#client/config/host-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { Loading } from "#client/framework/dialogs/loading";
import { hideSpinner, openSpinner, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { PaidOrders } from "#client/hall/pay/paid-orders";
import { surroundings } from "#client/messages/surroundings";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { director } from "#engine";
import { useLaunchData } from "./launch-data";

/** Gives the parts of the client what they need of one another. Called once, before the first scene. */
export function joinParts(): void {
  PaidOrders.listen();
  platform().onWord?.((text) => void showToast(text));
  platform().onSoundBack?.(() => GameSound.replayMusic());
  platform().onReturn?.(() => {
    // Comes before the event, so that whoever hears RETURNED finds the link's data already in
    // LoginInfo.
    useLaunchData(platform().getLaunchInfo());
    LoginInfo.dispatch.emit(LoginInfo.Event.RETURNED);
  });
  director.corner = platform().menuSize?.() ?? { width: 0, height: 0 };
  surroundings.socketAddr = () => HostConfig.config.socketAddr;

  let reconnecting = false;
  surroundings.spinner = {
    showReconnecting() {
      reconnecting = true;
      void openSpinner((spinner) => spinner.setProgressNet());
    },
    hideReconnecting() {
      // Without the flag, a spinner that something else opened would be closed here. A Loading
      // dialog whose `endProgressNet` returns true keeps the spinner open.
      if (reconnecting && !DialogHelper.find(Loading)?.endProgressNet()) hideSpinner();
      reconnecting = false;
    },
  };
}
