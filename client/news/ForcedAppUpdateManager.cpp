#include "client/news/ForcedAppUpdateManager.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/options/OptionInfoWindow.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/Unasked.h"
#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"

namespace game {

Routine ForcedAppUpdateManager::DoInit(TaskToken) {
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &ForcedAppUpdateManager::onLock, true);
        client->SubscribePacket(this, &ForcedAppUpdateManager::onUnLock, true);
    }
    co_return;
}

void ForcedAppUpdateManager::updateLockInfo(const ContentsLockInfoScheme* lockInfo) {
    if (!lockInfo || lockInfo->contentLockType != ContentLockType::ForcedAppUpdateCheck) return;
    const bool isAsked = lockInfo->lockType == static_cast<int32_t>(ContentsLockInfoScheme::LockType::Lock);
    curCheckSeq_ = isAsked ? AppUpdateCheckSeq::Timecheck : AppUpdateCheckSeq::Waiting;
    const auto wait = static_cast<uint32_t>(MersenneTwister::Range(300, 600));
    nextUpdateCheckingTime_ = isAsked ? TimeUtil::GetCurrentUSec() + wait : 0;
}

void ForcedAppUpdateManager::onFrame() {
    if (curCheckSeq_ != AppUpdateCheckSeq::Timecheck) return;
    if (nextUpdateCheckingTime_ >= TimeUtil::GetCurrentUSec()) return;
    curCheckSeq_ = AppUpdateCheckSeq::UpdateChecking;
    start(processAppCheck());
}

// Sends the player away when his application is too old. Without an answer it counts as up to date.
Routine ForcedAppUpdateManager::processAppCheck() {
    using Result = VersionCheckModule::LoadServerGroupNameResult;
    VersionCheckModule* const versions = VersionCheckModule::Instance;
    const Result result = versions ? co_await versions->LoadServerGroupName(TaskToken()) : Result::Success;
    curCheckSeq_ = AppUpdateCheckSeq::Waiting;
    nextUpdateCheckingTime_ = 0;
    if (result != Result::VersionExpired) co_return;
    co_await until(isFreeToAsk);
    MessageWindow::ShowOk("appupdateversionexpired");
    co_await until([] { return !MessageWindow::isMessageWindowActive(); }); // however he closes it
    // A player who is just signing in begins again at the title screen, which tells him where to get the
    // update.
    Session::getTeamInfo() ? OptionInfoWindow::DoLogout()
                           : UnifiedSceneManager::wanted(SceneType::LoginScene);
}

} // namespace game
