#pragma once

#include <string>
#include <string_view>

namespace game {

// Korean particles depend on the last sound of the word before them, which a text with places does not know.
// So it names both, one of them in parentheses: "을(를)", "(이)가", "(으)로". This keeps the one that fits.
// Both stay after a word that does not end in a Korean syllable or a digit. Tags and quotes may stand
// between.
std::string chooseKoreanParticles(std::string_view text);

} // namespace game
