/*
 * Signs in through the Play Games kit. Initialize authenticates and keeps the outcome in
 * pgsSuccessed_, without which getPGSInfo does not ask for a server code, and StartLogin turns
 * that code into a result. A wait for the kit ends after a minute, and silence then counts as a
 * refusal.
 */
#include "client/platform/signin/PGSSystem.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/KitAnswer.h"
#include "client/platform/signin/LoginPlatformManager.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/device/SignInKits.h"

namespace game {

Task<Ref<PGSSystem>> PGSSystem::find() {
    if (BuildSetting::currentSetting().useFirebaseLogin) co_return nullptr;
    // The cast gives null both when there is no system and when SetSystem has put in one of
    // another class.
    co_return dynamic_cast<PGSSystem*>(
        (co_await LoginPlatformManager::GetOrCreateSystem(AccountType::PGS)).get());
}

bool PGSSystem::isSupportPGS() {
    return BuildSetting::currentSetting().enablePGSLogin && PlayGamesKit::get().isAvailable();
}

Task<bool> PGSSystem::Initialize() {
    // True without Play Games means that nothing is left to prepare, not that the player is signed
    // in: pgsSuccessed_ stays false.
    if (!isSupportPGS() || pgsSuccessed_) co_return true;
    if (VersionCheckModule::serverGroup() != "LIVE") PlayGamesKit::get().enableDebugLog();
    const auto answer = co_await kitAnswer(PlayGamesKit::get().authenticate(), afterAMinute());
    pgsSuccessed_ = answer.value_or(false);
    co_return pgsSuccessed_;
}

Task<PlatformLoginInfo> PGSSystem::StartLogin(TaskToken taskToken) {
    if (!isSupportPGS()) co_return PlatformLoginInfo{.success = true};
    const PlatformLoginPGSInfo info = co_await getPGSInfo(taskToken);
    // The code is empty when the player is not signed in there and when the kit has not answered
    // in time. Both end in the same error.
    if (!info.isSucessPGSAuth()) co_return PlatformLoginInfo::Fail(LoginErrorType::GooglePGSFailed);
    co_return PlatformLoginInfo{.success = true,
                                .accountId = info.pgsId,
                                .guestKey = PlatformUtil::getGuestKey(),
                                .authCode = info.pgsAuthCode,
                                .pgsUserName = PlayGamesKit::get().playerName()};
}

Task<PlatformLoginInfo> PGSSystem::StartBinding(TaskToken) {
    co_return PlatformLoginInfo::Fail(LoginErrorType::Unknown);
}

Routine PGSSystem::LogOut() {
    // pgsSuccessed_ stays as it is, so the next sign-in can ask for a code without authenticating
    // again.
    ClientSaveData::PGSSelectedUserID.set("");
    co_return;
}

Task<PlatformLoginPGSInfo> PGSSystem::getPGSInfo(TaskToken taskToken) {
    PlatformLoginPGSInfo info;
    if (isAblePGS()) {
        const auto code = co_await kitAnswer(PlayGamesKit::get().requestServerCode(), afterAMinute());
        info.pgsAuthCode = code.value_or("");
    }
    // Looked at only once the kit has answered or the minute is over. The id is read after that,
    // and only along with a code, so pgsId is not filled alone.
    taskToken.ThrowIfCancellationRequested();
    if (info.isSucessPGSAuth()) info.pgsId = PlayGamesKit::get().playerId();
    co_return info;
}

} // namespace game
