import { BundleInfo } from "#client/config/bundle-info";
import { readRecord } from "#client/framework/read-record";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { bundles, type Color, Label, type Node, type Picture, Sprite } from "#engine";
import { getPropType, PROP_NTYPE, PropNo } from "#protocol/const";
import type { GamePlayer } from "./game-player";
import { Seats } from "./seats";
import { TablePart } from "./table-part";
import { TimeClock } from "./time-clock";

const { PROP_CLOCK, PROP_HEAD } = PROP_NTYPE;
/** What everybody has is as the scene shows it. */
const PLAIN: readonly unknown[] = [PropNo.ePropClock0, PropNo.ePropHead0];
/** The half of a clock's picture that is the dial. */
const DIAL = 36;

/** How something that a player wears looks; null when it is plain, of another kind, or unknown here. */
function lookOf(id: unknown, kind: PROP_NTYPE) {
  if (typeof id !== "number" || PLAIN.includes(id) || getPropType(id) !== kind) return null;
  const look = GamePropCfg.getPropUICfgByID(id);
  const picture = look && bundles.loaded(BundleInfo.HALL)?.picture(look.icon);
  return picture ? { ...look, picture } : null;
}

/** Each seat shows what its player wears: a frame around the head, and a dial on the clock. */
export class Skins extends TablePart {
  #clocks: readonly TimeClock[] = [];
  /** What the scene shows of itself. */
  #ring: Picture | null = null;
  #digits: Color = 0;
  /** What each seat shows, as its player's record says it. */
  #shown = new Map<number, string>();

  override start(): void {
    const seats = this.table.part(Seats);
    const { changed, playerData, players } = seats;
    this.#clocks = this.table.node.componentsBelow(TimeClock);
    this.#ring = frameOf(players.get(0)!).picture;
    this.#digits = this.#clocks[0]?.node.need("time", Label).color ?? 0;
    changed.add(() => {
      for (const [seat, { skin }] of playerData) if (this.#shown.get(seat) !== skin) this.#dress(seat, skin);
    });
    // The shop is open at tables, too.
    PropInfo.dispatch.on(players.get(0)!, PropInfo.Event.REFRSH_SKIN, (isNew) => {
      const { uid, skin = "" } = LoginInfo.userData!;
      // In a replay somebody else may sit there.
      if (isNew && playerData.get(0)?.uid === uid) seats.change(seats.self.chairID, { skin });
    });
  }

  #dress(seat: number, skin: string): void {
    this.#shown.set(seat, skin);
    const worn = readRecord(skin);
    const player = this.table.part(Seats).players.get(seat);
    if (player) frameOf(player).picture = lookOf(worn.headk, PROP_HEAD)?.picture ?? this.#ring;
    for (const clock of this.#clocks)
      if (clock.pos === seat) this.#setDial(clock.node, lookOf(worn.clock, PROP_CLOCK));
  }

  #setDial(clock: Node, look: ReturnType<typeof lookOf>): void {
    const { picture = null, labelColor = this.#digits, clockPosX = 0, clockPosY = 0 } = look ?? {};
    const face = clock.need("face", Sprite);
    face.picture = picture;
    const scale = clock.width / 2 / DIAL;
    face.node.scale = scale;
    face.node.setPosition(-clockPosX * scale, -clockPosY * scale);
    clock.need("time", Label).color = labelColor;
  }
}

const frameOf = ({ node }: GamePlayer): Sprite => node.need("head/frame", Sprite);
