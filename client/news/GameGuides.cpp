/*
 * Defines the event that reports guides, with constinit so that it is ready before any dynamic
 * initialisation.
 */
#include "client/news/GameGuides.h"

namespace game {

constinit Event<GameGuideType, bool> GameGuides::met;

} // namespace game
