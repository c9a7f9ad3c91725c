import { effects } from "#bundles/game/effects/effects";
import { Text } from "#bundles/kit/basics";
import { Callout } from "#bundles/kit/callouts";
import { Check, Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { icons } from "#bundles/kit/icons";
import { MoneyChip } from "#bundles/kit/night";
import { Avatar } from "#bundles/kit/players";
import { Tile } from "#bundles/kit/slips";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/hall/players/head";
import { UserCard, UserGold } from "#client/hall/players/user-gold";
import type { GamePlayerData } from "#client/table/game-player-data";
import { type PlayerFacts, PlayerInfo } from "#client/table/social/player-info";
import { Label, Layout, Node, picture, ref, Sprite } from "#engine";

const WIDTH = 440;
const INNER = WIDTH - 50;
const TILE = { width: 90, height: 106 };

/** Lies on a thing that can't be thrown yet, and goes round with the time. */
const cover = picture({
  ...TILE,
  draw: (pen) => pen.box(0, 0, TILE.width, TILE.height, { radius: 13, fill: "rgba(91, 61, 34, .55)" }),
});

const Things = () => (
  <node width={INNER} height={222}>
    <Layout type="grid" columns={4} spacing={10} lineSpacing={10} />
    {Object.entries(effects.throws).map(
      ([id, { name, icon }]) =>
        name !== undefined && (
          <Tile name={name} text={name} icon={icon} size={54} {...TILE} onClick="onProp" data={id}>
            <node name="node_time" {...TILE}>
              <Sprite picture={cover} fill="radial" fillRange={0} />
            </node>
          </Tile>
        ),
    )}
  </node>
);

const Count = ({ number, text, x }: { number: number; text: string; x: number }) => (
  <node x={x}>
    <Text string={String(number)} fontSize={26} bold y={18} />
    <Text look="note" string={text} y={-16} />
  </node>
);

const Who = ({ player, number }: PlayerFacts) => (
  <node width={INNER} height={104}>
    <Avatar name="head" x={46 - INNER / 2}>
      <Head spHead={ref("head/picture", Sprite)} />
    </Avatar>
    <node x={108 - INNER / 2}>
      <Text name="nick" string={player.nick} fontSize={27} {...LINE} y={player.ip ? 32 : 18} height={36} />
      <Text look="note" string={`ID:${number}`} {...LINE} y={player.ip ? 0 : -16} height={32} />
      {player.ip !== "" && <Text look="note" string={`IP：${player.ip}`} {...LINE} y={-30} height={32} />}
    </node>
    <Count number={player.all_ju} text="总对局" x={INNER / 2 - 108} />
    <Count number={player.win_ju} text="胜局" x={INNER / 2 - 26} />
  </node>
);
const LINE = { align: "left", width: 134, overflow: "shrink" } as const;

/** The player's own money changes while they look at it. */
const OwnMoney = () => (
  <node width={INNER} height={56}>
    <Layout type="row" spacing={10} />
    <MoneyChip width={190} icon={icons.coin} onPlus="openShop">
      <UserGold amount={ref("amount", Label)} plus={ref("plus")} />
    </MoneyChip>
    <MoneyChip width={190} icon={icons.gem} onPlus="openShop">
      <UserCard amount={ref("amount", Label)} plus={ref("plus")} />
    </MoneyChip>
  </node>
);

const Card = (facts: PlayerFacts) => (
  <Callout name="content" target={facts.seat} side={facts.side} width={WIDTH}>
    <Layout
      type="column"
      fit="content"
      spacing={8}
      padding={{ top: 20, bottom: 24 }}
      besides={[ref("pointer")]}
    />
    <Who {...facts} />
    <Divider width={INNER} />
    {facts.own && <OwnMoney />}
    {!facts.own && facts.forGold && (
      <MoneyChip icon={icons.coin} amount={GlobalFunc.formatGold(facts.player.score)} />
    )}
    {facts.throws && <Things />}
    {facts.blocks !== null && (
      <Check
        text="屏蔽互动表情 (月卡权益)"
        width={INNER}
        x={-INNER / 2}
        checked={facts.blocks}
        onChange="pinBiMotions"
      />
    )}
  </Callout>
);

export default (
  <node name="PlayerInfo">
    <PlayerInfo draw={(facts) => <Card {...facts} />} />
    <Curtain opacity={70} onClick="close" />
  </node>
);

const sample = (facts: Partial<PlayerFacts>) => (node: Node) => {
  const seat = node.addChild(
    Object.assign(new Node(), { x: -570, y: facts.own ? -90 : 160, width: 124, height: 156 }),
  );
  const player = { nick: "衡山听雨", uid: 20731, all_ju: 1286, win_ju: 702, score: 286_000, ip: "" };
  node.need("", PlayerInfo).show({
    ...{ seat, side: "right", player: player as GamePlayerData, number: "125***9" },
    ...{ own: false, forGold: false, throws: true, blocks: null },
    ...facts,
  });
};

export const samples = {
  friend: sample({}),
  forGold: sample({ forGold: true }),
  own: sample({ own: true, throws: false, number: "20731", blocks: true }),
};
