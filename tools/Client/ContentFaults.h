#pragma once

namespace game {

// Logs an error for what the tables name and the client's texts or models lack, and for texts that stand in
// two files, of which only the later one counts. For tables that are all loaded; texts are read from their
// sources.
void nameContentFaults();

} // namespace game
