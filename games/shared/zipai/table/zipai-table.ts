import { BundleInfo, type BundleName } from "#client/config/bundle-info";
import { pinned, XWidget } from "#client/framework/x-widget";
import { NewsPlace } from "#client/hall/marquee/news-place";
import type { PartClass } from "#client/online/scene-listener";
import { GameTable } from "#client/table/game-table";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { CardGroupType } from "../codes";
import { BroughtCard } from "./brought-card";
import { ZipaiWords } from "./calls";
import { OwnCards } from "./own-cards";
import { PHZHandCardManager } from "./phz-hand-card-manager";
import { LogoView, ZipaiSeatView } from "./views";

/** The seat at the upper edge. */
const TOP = 2;

/**
 * Where the news run: below the buttons, where cards come last, and where somebody sits at the top. Those of the right
 * seat reach there when fewer play. Then the news are between them and the name of the game, or, of two players, where
 * nobody sits.
 */
export const NEWS = { config: pinned({ top: 92, right: 14 + 260 }), width: 260 };
const NEWS_OF_THREE = { config: pinned({ top: 37, right: 166 + 330 }), width: 330, taken: 146 };
const NEWS_OF_TWO = { config: pinned({ top: 84, left: 16 }), width: 330 };

/** Where new players see how they come along: cards lie below the room's line, or somebody sits beside it. */
const BADGE = pinned({ top: 16, left: 372 });
const BADGE_BELOW = pinned({ top: 66, left: 16 });

/** What the tables of all zipai games have. */
export abstract class ZipaiTable<Params extends object = object> extends GameTable<Params> {
  static override readonly parts: readonly PartClass[] = [OwnCards];

  override music = "res/sounds/bgFight";
  override musicBundle: BundleName = BundleInfo.PHZ;
  override seatLayout: GameTable["seatLayout"] = { 2: [0, 1], 3: [0, 1, 3], 4: [0, 1, 2, 3] };

  /** Here players end it themselves, also for gold. */
  override get endsAutoPlay(): boolean {
    return false;
  }

  /** Hu-xi of a group that leads with this card, where groups have any. */
  abstract groupXi(typ: CardGroupType, first: number): number | undefined;

  /** Hu-xi of the player's hand as its columns stand. */
  abstract columnsXi(columns: readonly (readonly number[])[]): number;

  /** What a winner's hand is counted in. */
  readonly worthName: string = "胡息";
  readonly worthUnit: string = "息";

  /** What the names of a winner's hand are called. */
  abstract readonly huNames: Readonly<Record<number, string>>;

  /** What the cloth calls the game. */
  protected get clothName(): string {
    return this.getGameName();
  }

  /** What everybody must know of the room's rules, on the cloth below the name of the game. */
  protected get mainRule(): string {
    return "";
  }

  override build(room: RoomReply): void {
    super.build(room);
    const hasTop = this.seatLayout[this.playerCount]!.includes(TOP);
    const logo = { name: this.clothName, rule: this.mainRule, hasTop, isGold: this.isGold() };
    this.node.need("logo", LogoView).show(logo);
    const news = hasTop ? NEWS : this.playerCount > 2 ? NEWS_OF_THREE : NEWS_OF_TWO;
    Object.assign(this.node.need("news", NewsPlace), news);
    this.node.need("NoviceTask", XWidget).config = hasTop ? BADGE_BELOW : BADGE;
  }

  get hand(): PHZHandCardManager {
    return this.node.need("HandCardManager0", PHZHandCardManager);
  }
  get seatViews(): ReadonlyMap<number, ZipaiSeatView> {
    return this.perSeat("Side", ZipaiSeatView);
  }
  get broughtCards(): ReadonlyMap<number, BroughtCard> {
    return this.perSeat("Brought", BroughtCard);
  }
  get words(): ReadonlyMap<number, ZipaiWords> {
    return this.perSeat("Words", ZipaiWords);
  }
}
