/** What the player can do at the mahjong table, and what they wait for. */
import { Text } from "#bundles/kit/basics";
import { ActionButton, CallButton } from "#bundles/kit/buttons";
import { MahjongTile } from "#bundles/kit/cards/shown";
import { Switch } from "#bundles/kit/choices";
import { NightBox } from "#bundles/kit/night";
import { Slip } from "#bundles/kit/slips";
import type { MoodName } from "#bundles/kit/theme";
import { Button, Layout } from "#engine";
import type { Choice, Way } from "#games/mahjong/table/choices";
import type { Waiting } from "#games/mahjong/table/waiting";

const MOODS: Readonly<Record<string, MoodName>> = { 过: "jade", 补: "amber", 杠: "amber", 听: "amber" };

const ChoiceButton = ({ text }: { text: string }) => {
  const press = { name: text, text, onClick: "onChoose", data: text };
  if (text.length > 1)
    return <ActionButton width={Math.max(130, text.length * 34 + 40)} height={76} {...press} />;
  return <CallButton width={text === "胡" ? 100 : 84} mood={MOODS[text] ?? "red"} {...press} />;
};

/** They end at the place of the bar, and what the player should know before they choose stands before them. */
export const ChoiceButtons = ({ choices, hint }: { choices: readonly Choice[]; hint: string }) => (
  <node name="row" anchorX={1} height={100}>
    <Layout type="row" fit="content" spacing={8} />
    {hint !== "" && (
      // Without buttons it stays clear of the mark on the tile below, and of the tiles and the round button above.
      <NightBox name="hint" y={choices.length > 0 ? 0 : 17} width={hint.length * 24 + 36} height={44}>
        <Text look="light" string={hint} />
      </NightBox>
    )}
    {choices.map(({ text }) => (
      <ChoiceButton text={text} />
    ))}
  </node>
);

const WAY = 0.56;

/** The ways behind one button. */
export const Ways = (ways: readonly Way[]) => (
  <NightBox name="row" anchorX={1} height={92}>
    <Layout type="row" fit="content" spacing={12} padding={12} />
    {ways.map(({ tiles }, i) => (
      <Slip name={`way${i}`} width={tiles.length * 44 + 20} height={72}>
        <Button onClick="onWay" data={String(i)} />
        {tiles.map((code, at) => (
          <MahjongTile code={code} scale={WAY} x={(at - (tiles.length - 1) / 2) * 44} />
        ))}
      </Slip>
    ))}
  </NightBox>
);

const STEP = 44;
const WIDEST = 420;
const AUTO = 100;

/** The tiles that win, with how many of each nobody has seen, and the switch that lets all others go by themselves. */
export const WaitingTiles = ({ tiles, any, auto }: Waiting & { auto: boolean | null }) => {
  const isAny = any !== null;
  const shown = isAny ? [] : tiles;
  const step = Math.min(STEP, WIDEST / Math.max(1, shown.length));
  const room = isAny ? 150 : 56 + shown.length * step;
  return (
    <NightBox anchorX={0} width={room + (auto === null ? 0 : AUTO)} height={78}>
      <Text look="light" string={isAny ? `见字胡\n胡 ${any} 张` : "听"} x={isAny ? room / 2 : 26} />
      {auto !== null && (
        <>
          <Text look="light" string="自动" fontSize={22} x={room + 46} y={23} />
          <Switch name="auto" x={room + 46} y={-10} checked={auto} onClick="onOperate" data="auto" />
        </>
      )}
      {shown.map(({ tile, left }, i) => (
        <MahjongTile code={tile} scale={0.46} x={48 + (i + 0.5) * step} y={10}>
          <Text look="light" string={String(left)} fontSize={50} y={-78} />
        </MahjongTile>
      ))}
    </NightBox>
  );
};
