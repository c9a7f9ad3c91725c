/*
 * Gives the shared team choice this game's own messages.
 */
import { TeamChoice } from "#games/shared/poker/table/team-choice";
import { dtzTeams } from "../messages";

export class DtzTeams extends TeamChoice {
  protected override readonly messages = dtzTeams;
}
