/*
 * Makes the woman's set, with the same keys as the man's.
 */
import { pokerVoices } from "../voices";

export default pokerVoices("woman");
