/*
 * Calls holdTables with 0, the first of six numbers in use.
 */
import { holdTables } from "./contract";

holdTables(0);
