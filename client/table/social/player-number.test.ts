import { expect, it } from "vitest";
import { playerNumber } from "./player-number";

it.each([
  [1_234_567, 30, 10, 2, "125***9"],
  [100_123, 5, 3, 1, "151***"],
  // One that is eight digits long keeps two at its end.
  [12_345_678, 0, 0, 1, "123***67"],
  [42, 0, 0, 3, "033***"],
])("hides the number %i of a player from the others", (uid, all_ju, win_ju, chairID, shown) => {
  expect(playerNumber({ uid, all_ju, win_ju, chairID })).toBe(shown);
});
