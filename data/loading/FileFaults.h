#pragma once

namespace game {

// Logs an error for each empty file of the tables: a full disk leaves them, and all would have its defaults.
// Names those, too, that nobody reads because of what they are called.
void nameFileFaults();

} // namespace game
