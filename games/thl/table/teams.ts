/*
 * Gives the shared choice of teams the messages of this game.
 */
import { TeamChoice } from "#games/shared/poker/table/team-choice";
import { thlTeams } from "../messages";

export class ThlTeams extends TeamChoice {
  protected override readonly messages = thlTeams;
}
