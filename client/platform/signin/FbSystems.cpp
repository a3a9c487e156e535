/*
 * Signs in with Facebook in two ways that share accountOf(). On a phone the kit shows its dialog
 * and keeps a token, which StartLogin() uses again as long as it is there. On a desktop SignInPage
 * opens Facebook's page, and accountIn() reads the answer.
 */
#include "client/platform/signin/FbSystems.h"

#include "client/net/web/AccountPackets.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/PostEffectCtrl.h"
#include "client/platform/signin/KitAnswer.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

// Holds no proof yet: the phone adds the token as idToken, the desktop adds loginTempKey.
static PlatformLoginInfo accountOf(const std::string& userId) {
    return {.success = true,
            .accountType_start = AccountType::Facebook,
            .accountType_authed = AccountType::Facebook,
            .accountId = userId,
            .guestKey = PlatformUtil::getGuestKey()};
}

// --- On a phone ---

Task<bool> FbSystem::Initialize() {
    // The answer of start() is not used. Whether the kit is ready is asked afresh below, which
    // also covers a wait given up after a minute.
    if (!FacebookKit::get().isReady()) co_await kitAnswer(FacebookKit::get().start(), afterAMinute());
    const bool isReady = FacebookKit::get().isReady();
    if (isReady) FacebookKit::get().noteActivation();
    co_return isReady;
}

// The order matters: an error counts before a cancellation, and an empty text before a missing
// token. None is returned only while the kit holds a token, and StartLogin() relies on that.
LoginErrorType FbSystem::CheckResult(const std::optional<FacebookKit::Result>& result) {
    if (!result) return LoginErrorType::FBResultNull;
    if (!result->error.empty()) return LoginErrorType::FBResultError;
    if (result->isCancelled) return LoginErrorType::Canceled;
    if (result->text.empty()) return LoginErrorType::FBResultInvalid;
    return FacebookKit::get().token() ? LoginErrorType::None : LoginErrorType::FBResultNoAccessToken;
}

Task<PlatformLoginInfo> FbSystem::StartLogin(TaskToken taskToken) {
    if (!FacebookKit::get().token()) {
        // Lives until the end of this block, so the effects stay off for the whole wait.
        const WithoutPostEffects dialog;
        // No time limit, since the player may take long over the dialog: only a cancelled token
        // ends the wait early.
        const auto result = co_await kitAnswer(FacebookKit::get().logIn({"public_profile", "email"}),
                                               [=] { return taskToken.IsCancellationRequested(); });
        // Has to come before the result is judged, or a cancelled wait would be reported as
        // FBResultNull.
        taskToken.ThrowIfCancellationRequested();
        // Two layers: the outer one is empty if the wait was given up, the inner one if the kit
        // answered with nothing. Both become FBResultNull.
        const LoginErrorType error = CheckResult(result ? *result : std::nullopt);
        if (error != LoginErrorType::None) co_return PlatformLoginInfo::Fail(error);
    }
    // Present on both paths: it was there at the start, or CheckResult() has just found it.
    const auto token = FacebookKit::get().token();
    PlatformLoginInfo account = accountOf(token->userId);
    account.idToken = token->text;
    co_return account;
}

Routine FbSystem::LogOut() {
    // Without this the kit's token would let the next StartLogin() pass with no dialog.
    FacebookKit::get().logOut();
    co_return;
}

// --- On a desktop ---

bool FbSystemStandalone::isAvailable() const {
    // The page address carries the application id, so without one there is no page to open.
    return SignInPage::isAvailable() && !FacebookKit::get().applicationId().empty();
}

// The service wants its return address as it is.
static std::string pageAddress() {
    const RegionSetting& edition = BuildSetting::currentSetting();
    return format("https://www.facebook.com/v18.0/dialog/oauth?client_id={0}&redirect_uri={1}&state={2}",
                  FacebookKit::get().applicationId(), SignInPage::getRedirectUrl(edition.fbSigninUrl),
                  edition.packageName_And.get());
}

static PlatformLoginInfo accountIn(const std::string& message) {
    // An answer "abc#_=_" becomes "abc", and one that holds only the mark becomes empty and fails
    // below.
    const std::string answer = replaceAll(message, "#_=_", ""); // which the service adds to addresses
    if (answer.empty()) return PlatformLoginInfo::Fail(LoginErrorType::AppleNoResult);
    const auto packet = SignInPage::accepted<PacketSignInWithFacebook>(answer);
    if (!packet || packet->userId.empty()) return PlatformLoginInfo::Fail(LoginErrorType::FBResultError);
    PlatformLoginInfo account = accountOf(packet->userId);
    account.loginTempKey = SignInPage::converterIDToBase64(packet->userId);
    return account;
}

Task<PlatformLoginInfo> FbSystemStandalone::StartLogin(TaskToken taskToken) {
    return SignInPage::signIn(AccountType::Facebook, pageAddress(), LoginErrorType::AppleUnknownError,
                              accountIn, taskToken);
}

} // namespace game
