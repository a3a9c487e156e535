#pragma once

#include <cstdint>

namespace game {

class ItemData;
class Label;

// What all descriptions of a thing tell in the same way. Labels may be absent.
namespace ItemFacts {

// The levels of characters that can use it, and its own. Lottery items are for all, but made for some.
void showLevels(Label* required, Label* equipLevel, const ItemData& data, bool gotcha);
// How much a lottery item gives to a character whose level is too low for it. Hidden for everything else.
void showEfficiency(Label* efficiency, const ItemData& data, bool gotcha, int32_t chrLevel);

} // namespace ItemFacts
} // namespace game
