import { BaseSequencer, type TestSpecification } from "vitest/node";

/** What plays whole games takes longest, and whole evenings come next. */
const LONGEST = ["/tests/contract/", "/server/games.test.ts", "/tests/road/"];

const placeOf = ({ moduleId }: TestSpecification): number => {
  const place = LONGEST.findIndex((part) => moduleId.includes(part));
  return place < 0 ? LONGEST.length : place;
};

/** Begun last, a long file keeps one core busy while the others have nothing left to do. A clean checkout can't know them. */
export class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    return sorted.toSorted((one, other) => placeOf(one) - placeOf(other));
  }
}
