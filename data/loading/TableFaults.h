#pragma once

namespace game {

// Logs an error for each empty file of the tables: a full disk leaves them, and all would have its defaults.
// Names those, too, that nobody reads because of what they are called.
void nameEmptyTables();

// Logs an error for whatever the tables name and nobody has: a monster would drop nothing, and a quest never
// end. For tables that are all loaded.
void nameTableFaults();

} // namespace game
