/*
 * Hands the shared chat phrases to `calls` under "man".
 */
import { phrases } from "#client/table/social/phrases";
import { calls } from "#engine";

export default calls("man", phrases);
