#pragma once

#include "client/news/GameGuideType.h"
#include "core/generic/Event.h"

namespace game {

// The moments at which players first meet a feature. Whoever knows of one reports it, and GameGuideMgr
// explains the feature.
struct GameGuides {
    static Event<GameGuideType, bool /*repeatable*/> met; // a repeatable guide does not count as read
};

} // namespace game
