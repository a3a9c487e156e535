#pragma once

#include <memory>

#include "data/characters/presets/PresetInfo.h"
#include "data/quests/ContentType.h"

namespace game {

class Player;

// The ready-made characters with whom players meet in matches of their own.
namespace Presets {

// For who has not chosen yet: his own class if it is offered. Null where everybody fights as himself.
std::shared_ptr<PresetInfo> offered(const Player& player, ContentType content);
// What he may bring of what he has chosen. All else leaves its slot empty.
std::shared_ptr<PresetInfo> allowed(const PresetInfo& wish, ContentType content);
void bring(Player& player, const std::shared_ptr<PresetInfo>& preset); // into the match

} // namespace Presets
} // namespace game
