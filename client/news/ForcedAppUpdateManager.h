#pragma once

#include "client/app/modules/ModuleBase.h"
#include "messages/achievements/ContentsLocks.h"

namespace game {

// Whoever plays an application that has expired meanwhile has to leave the game. The operators ask all
// clients to look, by a lock; each does so some minutes later, so that not all come back at once.
class ForcedAppUpdateManager : public ModuleBase<ForcedAppUpdateManager> {
public:
    GAME_NESTED_ENUM(AppUpdateCheckSeq, Waiting, Timecheck, UpdateChecking)

    AppUpdateCheckSeq curCheckSeq() const { return curCheckSeq_; }
    uint32_t nextUpdateCheckingTime() const { return nextUpdateCheckingTime_; } // USec, 0 for never

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void onFrame() override;

private:
    void onLock(const NetMsg::ContentsLock& news) { updateLockInfo(news.lockInfo.get()); }
    void onUnLock(const NetMsg::ContentsUnLock& news) { updateLockInfo(news.lockInfo.get()); }
    void updateLockInfo(const ContentsLockInfoScheme* lockInfo);
    Routine processAppCheck();

    AppUpdateCheckSeq curCheckSeq_ = AppUpdateCheckSeq::Waiting;
    uint32_t nextUpdateCheckingTime_ = 0;
};

} // namespace game
