/** The posters in the middle of the lobby: for each style the same games, another one in front. */
import flowerCards from "icon:fluent-emoji-flat/flower-playing-cards";
import mahjong from "icon:fluent-emoji-flat/mahjong-red-dragon";
import { Image } from "#bundles/kit/basics";
import { Fan, MahjongTile, PokerCard, ZipaiCard } from "#bundles/kit/cards/shown";
import { iconPicture } from "#bundles/kit/icons";
import { type Hue, hues, Poster } from "#bundles/kit/poster";
import { HallNewGame } from "#client/hall/entries/hall-new-game";
import { HALL_POSTERS, type PosterGame } from "#client/hall/entries/posters";
import { Question } from "#client/online/question";
import type { Element } from "#engine";
import { AllGameID } from "#protocol/const";

/** The sizes of the posters, and how cards lie on them. */
const SIZES = {
  large: { width: 330, height: 440, large: true, fan: { y: -70, step: 82, scale: 0.95 }, cards: 3 },
  wide: { width: 370, height: 206, large: false, fan: { x: 90, y: -30, step: 60, scale: 0.7 }, cards: 3 },
  small: { width: 238, height: 210, large: false, fan: { y: -38, step: 66, scale: 0.6 }, cards: 2 },
} as const;

/** From the first poster of a style to the last, and behind them the way to all games. */
const PLACES = [
  { size: SIZES.large, x: -395, y: 0 },
  { size: SIZES.wide, x: -19, y: 117 },
  { size: SIZES.wide, x: 375, y: 117 },
  { size: SIZES.small, x: -85, y: -115 },
  { size: SIZES.small, x: 178, y: -115 },
] as const;
const MORE = { x: 441, y: -115 };

const poker = (code: number, scale: number) => <PokerCard code={code} scale={scale} />;
const zipai = (code: number, scale: number) => <ZipaiCard code={code} whole scale={scale * 0.66} />;
const tile = (code: number, scale: number) => <MahjongTile code={code} scale={scale * 1.33} />;

interface Look {
  hue: Hue;
  title: string;
  subtitle: string;
  cards: readonly number[];
  card: (code: number, scale: number) => Element;
  /** how much wider than poker cards these lie */
  spread?: number;
}

const looks: Readonly<Record<PosterGame, Look>> = {
  [AllGameID.SDH]: {
    ...{ hue: hues.red, title: "三打哈", subtitle: "长沙 · 湘潭 · 岳阳" },
    ...{ cards: [0x27, 0x32, 0x0d], card: poker },
  },
  [AllGameID.PDK]: {
    ...{ hue: hues.blue, title: "扑克合集", subtitle: "跑得快 · 同花 · 十三张" },
    ...{ cards: [0x31, 0x2a, 0x1c], card: poker },
  },
  [AllGameID.BOPI]: {
    ...{ hue: hues.green, title: "跑胡子", subtitle: "常德 · 邵阳 · 衡阳" },
    ...{ cards: [0x12, 0x17, 0x1a], card: zipai, spread: 0.87 },
  },
  [AllGameID.HZMJ]: {
    ...{ hue: hues.violet, title: "麻将合集", subtitle: "长沙 · 转转 · 红中" },
    ...{ cards: [5, 65], card: tile, spread: 1.1 },
  },
  [AllGameID.S27K]: {
    ...{ hue: hues.brown, title: "二七王", subtitle: "三人乐" },
    ...{ cards: [0x02, 0x17, 0x4f], card: poker },
  },
};

const GamePoster = ({ game, place }: { game: PosterGame; place: (typeof PLACES)[number] }) => {
  const { hue, title, subtitle, cards, card, spread = 1 } = looks[game];
  const { size, x, y } = place;
  const { scale, step, ...fan } = size.fan;
  const pieces = cards.slice(0, size.cards).map((code) => card(code, scale));
  return (
    <Poster
      name={title}
      {...{ hue, title, subtitle, x, y, large: size.large, width: size.width, height: size.height }}
      art={<Fan pieces={pieces} step={step * spread} {...fan} />}
      onClick="onSelBtn"
    >
      <HallNewGame poster={game} />
      <Question />
    </Poster>
  );
};

const more = [flowerCards, mahjong].map((icon) => <Image picture={iconPicture(icon, 80)} />);

const posters = (games: readonly PosterGame[]) => (
  <node name="posters">
    {games.map((game, i) => (
      <GamePoster game={game} place={PLACES[i]!} />
    ))}
    <Poster
      name="more"
      hue={hues.teal}
      title="更多游戏"
      subtitle="全部金币场"
      {...MORE}
      art={<Fan pieces={more} y={-40} step={86} />}
      onClick="moreGameClick"
    />
  </node>
);

export const posterStyles = {
  sdh: posters(HALL_POSTERS.sdh),
  phz: posters(HALL_POSTERS.phz),
  eqw: posters(HALL_POSTERS.eqw),
} as const;
