#pragma once

namespace game {

// Warns of what empty or misread cells of the tables do. It may be meant, so it closes no game. For tables
// that are all loaded.
void nameTableDoubts();

} // namespace game
