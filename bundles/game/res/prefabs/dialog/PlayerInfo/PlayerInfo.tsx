/*
 * Draws the card of a player beside their seat: name, number, record, money, and things to throw
 * at them. `PlayerInfo` passes the facts to `draw`, and `Card` decides by them which parts appear.
 * The samples put a seat on the node and open the card with a set of usual facts, changed where a
 * sample differs.
 */
import { effects } from "#bundles/game/effects/effects";
import { TextButton } from "#bundles/kit/buttons";
import { Check } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { icons } from "#bundles/kit/icons";
import { MoneyChip } from "#bundles/kit/night";
import { PlayerCard, Throwable, Throwables } from "#bundles/kit/player-card";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { UserCard, UserGold } from "#client/hall/players/user-gold";
import type { GamePlayerData } from "#client/table/game-player-data";
import { type PlayerFacts, PlayerInfo } from "#client/table/social/player-info";
import { Label, Layout, Node, ref, Sprite } from "#engine";

/** The player's own money changes while they look at it. */
const OwnMoney = () => (
  <node width={410} height={56}>
    <Layout type="row" spacing={10} />
    <MoneyChip width={200} icon={icons.coin} onPlus="openShop">
      <UserGold amount={ref("amount", Label)} plus={ref("plus")} />
    </MoneyChip>
    <MoneyChip width={200} icon={icons.gem} onPlus="openShop">
      <UserCard amount={ref("amount", Label)} plus={ref("plus")} />
    </MoneyChip>
  </node>
);

/**
 * The parts depend on separate facts. One's own card shows both currencies live through
 * `OwnMoney`, in a gold room too; another player's shows their score as gold, and only in a gold
 * room. `blocks` has three states: null leaves the check box out, while false shows it unchecked.
 * Effects without a name are skipped among the throwables, and `onProp` gets the effect's id as a
 * string, since it is an object key. The number shown is the given `number`, not the player's
 * `uid`, so it can be masked.
 */
const Card = ({ hasHostProfile, seat, side, player, number, own, forGold, throws, blocks }: PlayerFacts) => (
  <PlayerCard
    name="content"
    target={seat}
    side={side}
    nick={player.nick}
    id={`ID:${number}`}
    rounds={String(player.all_ju)}
    wins={String(player.win_ju)}
    ip={player.ip && `IP：${player.ip}`}
    head={<Head spHead={ref("head/picture", Sprite)} />}
  >
    {own && <OwnMoney />}
    {hasHostProfile && <TextButton name="refresh" text="刷新头像" width={150} onClick="updateHeadInfoByWX" />}
    {!own && forGold && <MoneyChip icon={icons.coin} amount={GlobalFunc.formatGold(player.score)} />}
    {throws && (
      <Throwables>
        {Object.entries(effects.throws).map(
          ([id, { name, icon }]) =>
            name !== undefined && (
              <Throwable name={name} text={name} icon={icon} onClick="onProp" data={id} />
            ),
        )}
      </Throwables>
    )}
    {blocks !== null && (
      <Check text="屏蔽互动表情 (月卡权益)" width={410} checked={blocks} onChange="pinBiMotions" />
    )}
  </PlayerCard>
);

export default (
  <node name="PlayerInfo">
    <PlayerInfo draw={(facts) => <Card {...facts} />} />
    <Curtain opacity={70} onClick="close" />
  </node>
);

const sample = (facts: Partial<PlayerFacts>) => (node: Node) => {
  // The seat has to exist before `show`, as the card is aimed at it. One's own seat is placed
  // lower, at y -90 instead of 160.
  const seat = node.addChild(
    Object.assign(new Node(), { x: -570, y: facts.own ? -90 : 160, width: 124, height: 156 }),
  );
  const player = { nick: "衡山听雨", uid: 20731, all_ju: 1286, win_ju: 702, score: 286_000, ip: "" };
  // `facts` is spread last so that it overrides the usual values.
  node.need("", PlayerInfo).show({
    seat,
    side: "right",
    player: player as GamePlayerData,
    number: "125***9",
    own: false,
    forGold: false,
    throws: true,
    blocks: null,
    hasHostProfile: false,
    ...facts,
  });
};

export const samples = {
  friend: sample({}),
  forGold: sample({ forGold: true }),
  own: sample({ own: true, throws: false, number: "20731", blocks: true, hasHostProfile: true }),
};
