#pragma once

#include <cstdint>

#include "engine/device/Kit.h"

namespace game {

// The store from which the game came, where players can say what they think of it.
class AppReviewMgr : public Kit<AppReviewMgr> {
public:
    static constexpr int32_t TargetQuestId = 202; // after this quest they know it well enough

    virtual void callAppReview() {} // asks for it
};

} // namespace game
