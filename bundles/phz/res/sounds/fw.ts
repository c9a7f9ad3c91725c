/*
 * Gives the spoken cards and calls of zipai in a woman's voice.
 */
import { zipaiVoices } from "../voices";

export default zipaiVoices("woman");
