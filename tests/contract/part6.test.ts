/*
 * Calls holdTables with 5, the highest number the six files pass.
 */
import { holdTables } from "./contract";

holdTables(5);
