#pragma once

namespace game {

// Logs an error for each reward, race, field and store entry that a table names and nobody has: players would
// get nothing for what they have done, or begin without a sword. For tables that are all loaded.
void nameAbsentRows();

} // namespace game
