/*
 * Adds the test family to the shared list in place, so that whoever imports that list finds it
 * too.
 */
import { gameFamilies } from "#protocol/const";
import { testFamily } from "./family";

gameFamilies.push(testFamily);
