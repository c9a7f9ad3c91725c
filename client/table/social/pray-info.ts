/*
 * Turns the player's props into rows with a name and a price tag, and sends the chosen one to the
 * room as a chat message. Nothing is used up here: RoomChat calls PropInfo.setUsePrayInfo once the
 * server has sent the message back.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { PropInfo } from "#client/session/prop-info";
import type { Node } from "#engine";
import { ChatType, PropNo } from "#protocol/const";
import { GameAPI } from "../game-api";
import { type PriceTag, priceTag } from "./price-tag";

export interface PrayFacts {
  button: Node;
  props: readonly (PriceTag & { id: number; name: string })[];
}

/** What players can do for their luck. The panel points at the button that has opened it. */
export class PrayInfo extends DrawnDialog<PrayFacts> {
  static override __path = "res/prefabs/dialog/PrayInfo/PrayInfo";
  static override __bundle = BundleInfo.GAME;

  override hangs = true;

  override setData(button: Node): this {
    // Cards are shuffled after a round.
    const offered = PropInfo.usePrayInfo.filter(({ prop_id }) => prop_id < PropNo.ePropXiPai);
    // A prop without an entry in GamePropCfg stays in the list with an empty name.
    const props = offered.map((prop) => ({
      id: prop.prop_id,
      name: GamePropCfg.getPropUICfgByID(prop.prop_id)?.name ?? "",
      ...priceTag(prop),
    }));
    return this.show({ button, props });
  }

  /**
   * The id arrives as text and leaves as a number, so "3" is sent as {"motion":3}.
   */
  onProp(_: unknown, prop: string): void {
    GameSound.playButtonClick();
    GameAPI.roomChat(ChatType.Prop, JSON.stringify({ motion: Number(prop) }));
    this.close();
  }
}
