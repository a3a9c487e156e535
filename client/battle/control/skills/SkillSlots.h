#pragma once

#include <functional>

#include "data/skills/ShortcutSlotIdx.h"

namespace game {

class ShortcutSchema;

// The skills that the player has put into slots, in two presets of which one counts. His skill buttons have
// the numbers of the first preset.
namespace SkillSlots {

ShortcutSlotIdx behind(ShortcutSlotIdx button);      // in the preset that counts
const ShortcutSchema* find(ShortcutSlotIdx slot);    // null for an empty one
void setAutoUse(ShortcutSlotIdx slot, bool autoUse); // whether auto battle uses it; the server decides
bool isFirstPreset();                                // the first one counts
bool isSecondPresetOpen();                           // else there is nothing to choose
void changePreset(std::function<void()> onChanged);  // to the other one

} // namespace SkillSlots
} // namespace game
