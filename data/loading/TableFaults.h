#pragma once

namespace game {

// Logs an error for whatever the tables name and nobody has: a monster would drop nothing, and a quest never
// end. For tables that are all loaded.
void nameTableFaults();

} // namespace game
