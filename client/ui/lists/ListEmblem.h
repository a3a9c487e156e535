#pragma once

namespace game {

class SmartGrid;

// Where a large list has few rows, what its window is about can just be seen on the ground below them.
namespace ListEmblem {

void show(const SmartGrid& grid); // or hides it; whenever the list may have changed

} // namespace ListEmblem

} // namespace game
