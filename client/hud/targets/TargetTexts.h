#pragma once

#include <string>

namespace game {

class Monster;

// What the panels of targets have in common.
namespace TargetTexts {

std::string buildName(const Monster& monster);  // "Lv.5 Wolf"
bool isNameHidden();                            // nobody may know whom he hunts
void select(const Monster* monster, bool show); // it stands out

} // namespace TargetTexts
} // namespace game
