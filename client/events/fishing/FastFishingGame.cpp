/*
 * Makes the fishing that starts without an invitation known to the templates.
 */
#include "client/events/fishing/FastFishingGame.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FastFishingGame, FishingGameBase)

} // namespace game
