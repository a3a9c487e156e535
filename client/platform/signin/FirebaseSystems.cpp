#include "client/platform/signin/FirebaseSystems.h"

#include "engine/device/Device.h"

namespace game {

Task<PlatformLoginInfo> FirebaseLoginSystem::Authenticate(bool guestBinding, TaskToken taskToken) {
    const PlatformLoginInfo proof = co_await baseSystem_->StartLogin(taskToken);
    const PlatformLoginInfo account = co_await authenticateToFirebase_(guestBinding, proof);
    if (!account.success) co_await LogOut();
    co_return account;
}
Routine FirebaseLoginSystem::LogOut() {
    FirebaseLoginHelper::SignOut();
    return baseSystem_->LogOut();
}

Task<PlatformLoginInfo> PGSSystem_Firebase::processSub(bool guestBinding, TaskToken taskToken) {
    const PlatformLoginInfo proof = co_await PGSSystem::StartLogin(taskToken);
    if (!isAblePGS()) co_return PlatformLoginInfo::Fail(LoginErrorType::GooglePGSFailed);
    co_return co_await FirebaseLoginHelper::AuthenticatePGS(guestBinding, proof.authCode);
}
Routine PGSSystem_Firebase::LogOut() {
    FirebaseLoginHelper::SignOut();
    return PGSSystem::LogOut();
}

Task<PlatformLoginInfo> AppleSystemAndroid_Firebase::processSub(bool guestBinding) {
    return FirebaseLoginHelper::authenticate(
        guestBinding, AccountType::Apple,
        CloudAccounts::Provider{
            .id = "apple.com",
            .parameters = {{"language", Device::culture.substr(0, Device::culture.find('-'))}}});
}
Routine AppleSystemAndroid_Firebase::LogOut() {
    FirebaseLoginHelper::SignOut();
    co_return;
}

} // namespace game
