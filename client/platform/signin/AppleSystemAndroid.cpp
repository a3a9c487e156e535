/*
 * Signs in on Apple's web page and turns the server's answer into an account. StartLogin() builds
 * the address of the page and hands it to SignInPage::signIn() together with accountIn(), which
 * reads the message that comes back.
 */
#include "client/platform/signin/AppleSystemAndroid.h"

#include "client/net/web/AccountPackets.h"
#include "client/platform/PlatformUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"

namespace game {

// The service wants its return address as it is.
static std::string pageAddress() {
    const RegionSetting& edition = BuildSetting::currentSetting();
    // Apple demands form_post as soon as a scope is asked for, so these two belong together. The
    // state is the present time, which differs from one attempt to the next.
    return format(
        "https://appleid.apple.com/auth/authorize?client_id={0}&redirect_uri={1}&response_type=code"
        "&scope=name&response_mode=form_post&state={2}",
        edition.IOS_ServiceId, SignInPage::getRedirectUrl(edition.iosSigninUrl), TimeUtil::GetCurrentUSec());
}

// The message is the server's answer as Base64.
static PlatformLoginInfo accountIn(const std::string& message) {
    // Each check has its own error, and the first that fails decides. The packet must be tested
    // before its fields are read.
    if (message.empty()) return PlatformLoginInfo::Fail(LoginErrorType::AppleNoResult);
    const auto packet = SignInPage::accepted<PacketSignInWithApple>(SignInPage::converterBase64ToID(message));
    if (!packet) return PlatformLoginInfo::Fail(LoginErrorType::AppleInvalidResultCode);
    if (packet->id_Token.empty()) return PlatformLoginInfo::Fail(LoginErrorType::AppleNoIdToken);
    if (packet->userId.empty()) return PlatformLoginInfo::Fail(LoginErrorType::AppleNoUserId);
    // Designated initializers have to keep the order in which PlatformLoginInfo declares its
    // members.
    return {.success = true,
            .accountType_start = AccountType::Apple,
            .accountType_authed = AccountType::Apple,
            .accountId = packet->userId,
            .guestKey = PlatformUtil::getGuestKey(),
            .idToken = packet->id_Token,
            .loginTempKey = SignInPage::converterIDToBase64(packet->userId)};
}

Task<PlatformLoginInfo> AppleSystemAndroid::StartLogin(TaskToken taskToken) {
    return SignInPage::signIn(AccountType::Apple, pageAddress(), LoginErrorType::AppleUnknownError, accountIn,
                              taskToken);
}

} // namespace game
