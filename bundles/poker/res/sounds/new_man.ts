/*
 * Makes the man's set of the shared poker calls.
 */
import { pokerVoices } from "../voices";

export default pokerVoices("man");
