/** Two teams: the letters by which partners know each other, and the choice of places before the first round. */
import { operation } from "#bundles/game/table";
import { Image, type Piece, Text, toMeasure } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Glow } from "#bundles/kit/festive";
import { Mark } from "#bundles/kit/marks";
import { Panel, Ribbon } from "#bundles/kit/paper";
import { Avatar } from "#bundles/kit/players";
import { Slip } from "#bundles/kit/slips";
import { gold, ink, type MoodName, moods, SOFT_MARGIN, shadows, sides } from "#bundles/kit/theme";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { Button, picture, type Recipe, ref, Sprite } from "#engine";
import { TeamsPlace, type TeamsView } from "#games/shared/poker/table/team-choice";

/** The two teams in the order of their first chairs. */
const TEAMS = [
  { letter: "A", mood: "jade", ground: ["#f0fbf6", "#c9ecdd"] },
  { letter: "B", mood: "red", ground: ["#fff1ea", "#ffd6c6"] },
] as const;

/**
 * The circle fills its square up to the sides, so its shadow needs the margin around it. The edge
 * grows with the seal: 2.75 wide at a size of 44, 2.25 at 36.
 */
const disc = toMeasure(
  (mood: MoodName, size: number): Recipe => ({
    width: size,
    height: size,
    margin: SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.circle(size / 2, size / 2, size / 2, {
          fill: moods[mood].fill,
          edge: gold[0],
          edgeWidth: size / 16,
        }),
      ),
  }),
);

/** The seal of a team: partners wear the same. */
export const TeamSeal = ({ team, size = 44, ...node }: Piece<{ team: number; size?: number }>) => {
  // `team` has to be 0 or 1, for the `!` only quiets the type check and any other number leaves
  // nothing to take apart. The letter keeps its share of the disc at each size: about 30 high at
  // 44, about 39 at 58.
  const { letter, mood } = TEAMS[team]!;
  return (
    <Image picture={disc(mood, size)} {...node}>
      <Text string={letter} font="title" fontSize={size * 0.68} color={ink.light} />
    </Image>
  );
};

/**
 * With their middles at -252 and 252, the two grounds end 49 before the middle of the panel, which
 * leaves a gap of 98 for the large character between them.
 */
const TEAM = { width: 406, height: 270 };
/**
 * A portrait and a free place share this width, so a place keeps its size when somebody takes it.
 * The plus in `free` is written in plain numbers for 112 and has to change with it.
 */
const PLACE = 112;

/**
 * Drawn small and stretched to `TEAM`. The insets of 24 hold the corners with their radius of 16,
 * so only the straight parts between them stretch.
 */
const ground = toMeasure(
  (team: 0 | 1): Recipe => ({
    width: 60,
    height: 120,
    insets: 24,
    // The edge takes the first colour of the mood that also fills the team's seal, so both change
    // together in `TEAMS`.
    draw: (pen) =>
      pen.box(0, 0, 60, 120, {
        radius: 16,
        fill: TEAMS[team]!.ground,
        edge: moods[TEAMS[team]!.mood].fill[0],
        edgeWidth: 3,
      }),
  }),
);

const free = picture({
  width: PLACE,
  height: PLACE,
  draw: (pen) => {
    const middle = PLACE / 2;
    pen.circle(middle, middle, middle - 2, { fill: 0xfffdf7 });
    // Dashes are a state of the canvas: they have to be set after the plain disc and before the
    // ring, which is drawn as 12 of line and 8 of gap.
    pen.canvas.setLineDash([12, 8]);
    pen.circle(middle, middle, middle - 2, { edge: gold[2], edgeWidth: 4 });
    // Without this the plus would be dashed too. Its two strokes run from 32 to 80 and cross at
    // 56, the middle.
    pen.canvas.setLineDash([]);
    pen.path("M32 56h48M56 32v48", { edge: gold[2], edgeWidth: 8 });
  },
});

/**
 * Both callers put this inside an `Avatar`, where the path `head/picture` has to lead to a sprite.
 */
const portraitOf = (head: string) => <Head spHead={ref("head/picture", Sprite)} headUrl={head} />;

/** Who has chosen a place, or a free one that glows. */
const Place = ({ place, player, x }: { place: number; player: TeamsView["places"][number]; x: number }) => (
  <node name={`Player${place - 1}`} width={176} height={200} x={x} y={-8}>
    {player ? (
      <Avatar width={PLACE} y={20}>
        {portraitOf(player.head)}
      </Avatar>
    ) : (
      <>
        <Glow width={190} y={20} opacity={150} />
        <node name="joinTeam" width={176} height={200}>
          <Button onClick="onOperate" data={`joinTeam ${place}`} />
          <Image picture={free} y={20} />
        </node>
      </>
    )}
    <Text
      look={player ? "body" : "note"}
      string={player ? GlobalFunc.seatName(player.nick) : "无人选择"}
      fontSize={25}
      y={-66}
    />
  </node>
);

/**
 * Places count from 1 and alternate between the teams: team 0 gets 1 and 3, team 1 gets 2 and 4.
 */
const Team = ({ team, places, x }: { team: 0 | 1; places: TeamsView["places"]; x: number }) => (
  <Image picture={ground(team)} {...TEAM} x={x} y={54}>
    {[0, 1].map((i) => {
      // Partners sit opposite each other.
      const place = team + 2 * i + 1;
      // The list counts from 0, hence `place - 1`; the button of a free place sends the number
      // that counts from 1. The two stand at -95 and 95, which leaves 14 between nodes 176 wide.
      return <Place place={place} player={places[place - 1]!} x={(i - 0.5) * 190} />;
    })}
    <TeamSeal team={team} size={58} y={TEAM.height / 2} />
  </Image>
);

const standOf = ({ offline, hasChosen }: NonNullable<TeamsView["players"][number]>) => {
  // Being offline goes first: somebody who chose and then dropped out reads as offline here, while
  // the mark on the portrait still shows the choice.
  if (offline) return { string: "离线", color: sides.no };
  return hasChosen ? { string: "已选组", color: sides.yes } : { string: "未选组", color: sides.open };
};

/** Somebody at the table, who still has to choose or has done so; or a friend who is missing. */
const Player = ({ player, x }: { player: TeamsView["players"][number]; x: number }) => (
  <Slip look={player?.own ? "own" : "plain"} width={222} height={86} x={x} y={-164}>
    {player ? (
      <>
        <Avatar width={64} x={-70}>
          {portraitOf(player.head)}
          <Mark sign={player.hasChosen ? "yes" : "open"} x={22} y={-20} scale={0.75} />
        </Avatar>
        <Text string={GlobalFunc.seatName(player.nick)} align="left" x={-30} y={16} />
        <Text name="type" {...standOf(player)} align="left" x={-30} y={-16} />
      </>
    ) : (
      <>
        <ActionButton text="邀请" width={98} height={58} x={-52} {...operation("invite")} />
        <ActionButton mood="jade" text="陪练" width={98} height={58} x={52} {...operation("partner")} />
      </>
    )}
  </Slip>
);

/**
 * `places` and `players` are separate lists: an empty place becomes a button to join, an empty
 * player the buttons to fill the seat. The row is laid out for four players, at -348, -116, 116
 * and 348, with 10 between slips; fewer entries would leave it off the middle.
 */
const Choice = ({ places, players, rules }: TeamsView) => (
  <Panel corners="plain" width={1008} height={540} y={-28}>
    <Team team={0} places={places} x={-252} />
    <Team team={1} places={places} x={252} />
    <Text string="对" font="brush" fontSize={70} color={ink.red} y={54} />
    {players.map((player, i) => (
      <Player player={player} x={(i - 1.5) * 232} />
    ))}
    <Text look="note" string={rules.join("  ")} y={-242} width={940} height={30} overflow="shrink" />
    <Ribbon title="选队友" y={268} />
  </Panel>
);

/** Where the choice is shown, for the scene of such a game. */
export const ChooseTeam = () => (
  <node name="chooseTeam">
    <TeamsPlace draw={(view) => <Choice {...view} />} />
  </node>
);
