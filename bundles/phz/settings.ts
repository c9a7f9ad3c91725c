/*
 * Offers the player's choices of card size, design and print. Each setting is a function, so
 * `chosen` is read from the shared cardLook whenever it is called. Choosing writes to cardLook
 * first and then emits an event on LoginInfo's dispatcher, so listeners that read cardLook find
 * the new value.
 */
import palette from "icon:fluent-emoji-flat/artist-palette";
import pen from "icon:fluent-emoji-flat/fountain-pen";
import ruler from "icon:fluent-emoji-flat/straight-ruler";
import { cardName } from "#bundles/kit/cards/names";
import { zipaiCards } from "#bundles/kit/cards/zipai";
import { iconPicture } from "#bundles/kit/icons";
import { LoginInfo } from "#client/session/login-info";
import type { Setting } from "#client/table/game-setting";
import { picture } from "#engine";
import { cardLook, DESIGNS } from "#games/shared/zipai/table/card-look";

const { dispatch, Event } = LoginInfo;
/** Each design is shown by 贰, drawn without the rest of its pack. */
const SAMPLE = `s${cardName(18)}`;

/** How large the cards in the player's hand are. */
export const cardSize: Setting = () => ({
  title: "大小",
  icon: iconPicture(ruler),
  choices: ["普通牌", "大牌", "超大牌"],
  chosen: cardLook.size - 1,
  choose(place) {
    // Sizes count from 1 but places from 0: 超大牌 is place 2 and is stored as 3.
    cardLook.size = place + 1;
    dispatch.emit(Event.ZIPAI_CHANGGE_CARDS_ZPDAXIAO);
  },
});

/** How the cards look to this player. */
export const cardSettings: readonly Setting[] = [
  () => ({
    title: "字体",
    icon: iconPicture(palette),
    choices: Array.from({ length: DESIGNS }, (_, design) => picture(zipaiCards(design, "B")[SAMPLE]!.recipe)),
    chosen: cardLook.design,
    choose(design) {
      cardLook.design = design;
      dispatch.emit(Event.ZIPAI_CHANGGE_CARDS);
    },
  }),
  () => ({
    title: "字号",
    icon: iconPicture(pen),
    choices: ["大", "小"],
    chosen: Number(cardLook.isSmallPrint),
    choose(place) {
      // Place 1 is 小, which matches Number(true) in `chosen`, so the order of the choices must
      // stay.
      cardLook.isSmallPrint = place === 1;
      dispatch.emit(Event.ZIPAI_CHANGGE_CARDS);
    },
  }),
  cardSize,
];
