import { ZipaiAnswers } from "#games/shared/zipai/table/answers";

/** Penghu's players see what a chi lays down before they do it, also where there is nothing to choose. */
export class PenghuAnswers extends ZipaiAnswers {
  protected override readonly takesOnlyWay = false;
}
