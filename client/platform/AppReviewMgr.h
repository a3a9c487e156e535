#pragma once

#include "client/app/modules/ModuleBase.h"

namespace game {

// Asks the player, once on each device, to judge the game in its store.
class AppReviewMgr : public ModuleBase<AppReviewMgr> {
public:
    static constexpr int32_t TargetQuestId = 202; // after this quest he knows it well enough

    static void callAppReview();

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
};

} // namespace game
