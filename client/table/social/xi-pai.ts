import { GameSwitchConfig } from "#client/config/game-switch-config";
import { GameSound } from "#client/framework/game-sound";
import { PropInfo } from "#client/session/prop-info";
import { Component, type Label, type Picture, type Sprite } from "#engine";
import { ChatType, type CurrencyNo, EffectiveMode, GameSwitchID, PropNo } from "#protocol/const";
import { GameAPI } from "../game-api";
import { priceTag } from "./price-tag";

/** On the button that has the cards shuffled for luck: how often the player still can, or what it costs. */
export class XiPai extends Component {
  text!: Label;
  icon!: Sprite;
  money: Readonly<Partial<Record<CurrencyNo, Picture>>> = {};

  override onLoad(): void {
    this.node.active = !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eSrfxipai);
    const prop = PropInfo.usePrayInfo.findLast(({ prop_id }) => prop_id === PropNo.ePropXiPai);
    // Who has it for a time or for ever need not count.
    const counts = prop?.effective_mode === EffectiveMode.eCount;
    const { text, currency } = counts ? priceTag(prop) : { text: "", currency: null };
    this.text.string = text;
    this.icon.picture = currency && (this.money[currency] ?? null);
    this.icon.node.active = currency !== null;
  }

  onLuckyContinue(): void {
    GameSound.playButtonClick();
    GameAPI.roomChat(ChatType.Prop, JSON.stringify({ motion: PropNo.ePropXiPai }));
  }
}
