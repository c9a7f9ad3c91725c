import { HostConfig } from "#client/config/host-config";
import { settings } from "#client/config/settings";
import { director } from "#engine";
import { AdvertState } from "#protocol/const";
import { answered, LONGEST_ADVERT_MS } from "../patience";
import { AdvertSlot } from "../platform";
import type { MiniGameRuntime, RewardedAdvert } from "./runtime";

/** An advert that takes longer to load is none. */
const LOAD_SECONDS = 15;

/** Monday, Wednesday and Friday have the first of two units. */
const isOddDay = (): boolean => [1, 3, 5].includes(new Date(director.clock.now()).getDay());

function unitOf(slot: AdvertSlot): string {
  const units = settings.adverts[HostConfig.s_gameName];
  return (units?.[slot] ?? units?.[AdvertSlot.SIGN_IN])?.[isOddDay() ? 0 : 1] ?? "";
}

/** The runtime has one advert for each unit, which is shown again and again. */
interface Unit {
  advert: RewardedAdvert;
  /** Hear the ends of those that were shown. The last one's comes first: earlier ones are late, if they come at all. */
  ends: ((state: AdvertState) => void)[];
  /** So long one is taken to be on the screen, or on its way there. */
  busyUntil: number;
}

export function adverts(runtime: MiniGameRuntime): (slot: AdvertSlot) => Promise<AdvertState> {
  const units = new Map<string, Unit>();
  const find = (name: string): Unit => {
    const known = units.get(name);
    if (known) return known;
    const advert = runtime.createRewardedVideoAd({ adUnitId: name });
    const unit: Unit = { advert, ends: [], busyUntil: 0 };
    units.set(name, unit);
    unit.advert.onClose((result) => {
      // Old runtimes say nothing of an advert that was watched to its end.
      unit.ends.pop()?.(!result || result.isEnded ? AdvertState.OK : AdvertState.EXIT);
      unit.busyUntil = 0;
    });
    return unit;
  };
  const load = async ({ advert }: Unit) =>
    answered(
      advert.load().then(() => true),
      false,
      LOAD_SECONDS,
    );

  return async (slot) => {
    const unit = find(unitOf(slot));
    const { clock } = director;
    if (clock.elapsed() < unit.busyUntil) return AdvertState.FAIL;
    unit.busyUntil = clock.elapsed() + LONGEST_ADVERT_MS;
    let ends = (_: AdvertState) => {};
    const end = new Promise<AdvertState>((resolve) => {
      ends = resolve;
    });
    unit.ends.push(ends);
    const fails = () => {
      unit.ends = unit.ends.filter((other) => other !== ends);
      unit.busyUntil = 0;
      return AdvertState.FAIL;
    };
    for (let tries = 0; tries < 2; tries++) {
      if (!(await load(unit))) return fails();
      const shown = await answered(
        unit.advert.show().then(() => true),
        false,
        LOAD_SECONDS,
      );
      if (shown) return end;
    }
    return fails();
  };
}
