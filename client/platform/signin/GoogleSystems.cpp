#include "client/platform/signin/GoogleSystems.h"

#include <openssl/rand.h>
#include <openssl/sha.h>

#include <array>
#include <vector>

#include "client/app/storage/ClientSaveData.h"
#include "client/net/web/AccountPackets.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/PostEffectCtrl.h"
#include "client/platform/signin/JsonWebToken.h"
#include "client/platform/signin/KitAnswer.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "core/text/HttpUtility.h"

namespace game {

// --- On a phone ---

Task<bool> GPGSSystemAndroid::Initialize() {
    std::string& id = GoogleKit::get().webClientId;
    if (id.empty()) id = BuildSetting::currentSetting().WebClientId;
    co_return true;
}

static Task<std::optional<GoogleKit::User>> askKit() {
    if (ClientSaveData::PlatformLoginType.get() == static_cast<int32_t>(AccountType::Google)) {
        const auto answer = co_await kitAnswer(GoogleKit::get().signInSilently(), afterAMinute());
        co_return answer ? *answer : std::nullopt;
    }
    const WithoutPostEffects dialog;
    co_return co_await GoogleKit::get().signIn();
}

Task<PlatformLoginInfo> GPGSSystemAndroid::StartLogin(TaskToken taskToken) {
    const auto user = co_await askKit();
    taskToken.ThrowIfCancellationRequested();
    if (!user) co_return PlatformLoginInfo::Fail(LoginErrorType::GoogleNoResult);
    co_return PlatformLoginInfo{.success = true,
                                .accountType_start = AccountType::Google,
                                .accountType_authed = AccountType::Google,
                                .accountId = user->id,
                                .guestKey = PlatformUtil::getGuestKey(),
                                .idToken = user->idToken};
}

Routine GPGSSystemAndroid::LogOut() {
    GoogleKit::get().signOut();
    co_return;
}

// --- On a desktop ---

static std::string GenerateRandomDataBase64url(std::size_t length) {
    std::vector<uint8_t> bytes(length);
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw Exception("no random numbers");
    return JsonWebToken::Base64UrlEncode(bytes);
}
static std::array<uint8_t, SHA256_DIGEST_LENGTH> Sha256Ascii(const std::string& text) {
    std::array<uint8_t, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const uint8_t*>(text.data()), text.size(), digest.data());
    return digest;
}

// A secret for one sign-in (RFC 7636): only who began it can end it. The platform server takes it from the
// state.
static std::string pageAddress() {
    const RegionSetting& edition = BuildSetting::currentSetting();
    const std::string verifier = GenerateRandomDataBase64url(32);
    return format(
        "https://accounts.google.com/o/oauth2/v2/auth?response_type=code&scope=openid%20profile"
        "&redirect_uri={0}&client_id={1}&state={2};{3}&code_challenge={4}&code_challenge_method=S256",
        HttpUtility::UrlEncode(SignInPage::getRedirectUrl(edition.googleSigninUrl)), edition.WebClientId,
        edition.packageName_And.get(), verifier, JsonWebToken::Base64UrlEncode(Sha256Ascii(verifier)));
}

static PlatformLoginInfo accountIn(const std::string& message) {
    const auto packet = SignInPage::accepted<PacketSignInWithGoogle>(message);
    if (!packet) return PlatformLoginInfo::Fail(LoginErrorType::GoogleNoResult);
    return {.success = true,
            .accountType_start = AccountType::Google,
            .accountType_authed = AccountType::Google,
            .idToken = packet->id_Token};
}

Task<PlatformLoginInfo> GoogleSystemStandalone::StartLogin(TaskToken taskToken) {
    return SignInPage::signIn(AccountType::Google, pageAddress(), LoginErrorType::Unknown, accountIn,
                              taskToken);
}

} // namespace game
