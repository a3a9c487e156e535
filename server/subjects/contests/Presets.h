#pragma once

#include <memory>

#include "data/characters/presets/PresetInfo.h"
#include "data/quests/ContentType.h"

namespace game {

class Player;

// The ready-made characters with whom players meet in matches of their own.
namespace Presets {

// The preset of a player who has not chosen: his own class if it is offered. Null where everybody fights as
// himself.
std::shared_ptr<PresetInfo> offered(const Player& player, ContentType content);
// The allowed part of what the player has chosen. All other slots stay empty.
std::shared_ptr<PresetInfo> allowed(const PresetInfo& wish, ContentType content);
void bring(Player& player, const std::shared_ptr<PresetInfo>& preset); // into the match

} // namespace Presets
} // namespace game
