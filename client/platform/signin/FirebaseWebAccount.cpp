#include "client/platform/signin/FirebaseWebAccount.h"

#include <map>

#include "client/net/web/GameClientConfig.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/platform/signin/SignInPage.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/HttpUtility.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/web/Web.h"

namespace game {

using User = FirebaseWebAccount::User;

namespace {

// --- What the service is asked, and what it says ---

struct SignUp {
    bool returnSecureToken = true;
    JSON_MEMBERS(returnSecureToken)
};

struct CreateAuthUri {
    std::string providerId, continueUri;
    std::map<std::string, std::string> customParameter; // for the provider's page
    JSON_MEMBERS(providerId, continueUri, customParameter)
};
struct AuthUri {
    std::string authUri, sessionId;
    JSON_MEMBERS(authUri, sessionId)
};

struct SignInWithIdp {
    std::string requestUri, sessionId;
    Text idToken; // of the guest whom it links
    bool returnSecureToken = true;
    JSON_MEMBERS(requestUri, sessionId, idToken, returnSecureToken)
};
struct SignedIn {
    std::string localId, idToken, refreshToken;
    uint32_t expiresIn = 0;        // seconds
    bool needConfirmation = false; // the same person has an account with another provider
    JSON_MEMBERS(localId, idToken, refreshToken, expiresIn, needConfirmation)
};

struct Renewed {
    std::string id_token, refresh_token;
    uint32_t expires_in = 0;
    JSON_MEMBERS(id_token, refresh_token, expires_in)
};

struct Refusal {
    struct Error {
        std::string message; // "USER_NOT_FOUND", or "INVALID_IDP_RESPONSE : " and a text
        JSON_MEMBERS(message)
    } error;
    JSON_MEMBERS(error)
};

class Refused : public Exception {
public:
    const std::string reason;
    explicit Refused(std::string reason)
        : Exception("The cloud refuses: " + reason), reason(std::move(reason)) {}
};

const FirebaseWebLoginSettings& settings() {
    return *BuildSetting::currentSetting().firebaseWebLoginSettings;
}

template <class Reply>
Task<Reply> ask(WebRequest request) {
    request.url += "?key=" + HttpUtility::UrlEncode(settings().apiKey.get());
    request.useCache = false;
    request.timeout = 60 * 1000;
    const WebReply reply = co_await Web::send(request);
    if (reply.status == 0) throw LoginPlatformException(LoginErrorType::NetworkFailed);
    if (!reply.error.empty()) {
        const auto refusal = JsonSerialize::deserializeReply<Refusal>(reply.body, "the cloud");
        const std::string reason = refusal ? refusal->error.message : "";
        throw Refused(reason.empty() ? reply.error : reason.substr(0, reason.find(' ')));
    }
    const auto said = JsonSerialize::deserializeReply<Reply>(reply.body, "the cloud");
    if (!said) throw Refused("nothing");
    co_return *said;
}

template <class Reply, class Question>
Task<Reply> askAccounts(std::string operation, Question question) {
    WebRequest request{.url = FirebaseWebAccount::accounts + operation, .method = "POST"};
    request.headers = GameClientConfig::Headers;
    request.body = JsonSerialize::serializeToJson(question, false, true);
    return ask<Reply>(std::move(request));
}

// The time by this device's clock. The game's clock changes to that of the server, so saved times would not
// fit after a restart.
uint32_t now() {
    return TimeUtil::ToUSec(DateTimeOffset::deviceNow());
}

// --- Who is signed in. The file opens his account: nobody else may read it ---

std::filesystem::path file() {
    return Folders::data / "FirebaseWebAuth";
}
void keep(const User& user) {
    FileUtil::writePrivateText(file(), JsonSerialize::serializeToJson(user));
}
void keep(const SignedIn& reply, const std::string& provider) {
    if (reply.localId.empty() || reply.idToken.empty()) throw Refused("nobody");
    keep({reply.localId, provider, reply.idToken, reply.refreshToken, now() + reply.expiresIn});
}

// The address to which the provider's page leads in the end.
std::string handlerAddress() {
    return "https://" + settings().authDomain.get() + "/__/auth/handler";
}

} // namespace

std::optional<User> FirebaseWebAccount::user() {
    if (!std::filesystem::exists(file())) return {};
    const auto user = JsonSerialize::deserializeReply<User>(FileUtil::readText(file()), file().string());
    return user && !user->id.empty() ? std::optional(*user) : std::nullopt;
}

void FirebaseWebAccount::SignOut() {
    std::filesystem::remove(file());
}

Routine FirebaseWebAccount::signInAnonymously() {
    keep(co_await askAccounts<SignedIn>("signUp", SignUp()), "");
}

Task<bool> FirebaseWebAccount::SignInWithRedirectAsync(std::string provider, bool linksGuest,
                                                       std::string locale) {
    SignInWithIdp proof;
    if (linksGuest) proof.idToken = co_await idToken();
    const char* const language = provider == "google.com" ? "hl" : "locale";
    const AuthUri page = co_await askAccounts<AuthUri>(
        "createAuthUri", CreateAuthUri{provider, handlerAddress(), {{language, locale}}});
    proof.sessionId = page.sessionId;
    proof.requestUri = co_await SignInPage::follow(page.authUri, handlerAddress());
    if (proof.requestUri.empty()) co_return false;
    const SignedIn reply = co_await askAccounts<SignedIn>("signInWithIdp", proof);
    if (reply.needConfirmation) co_return false;
    keep(reply, provider);
    co_return true;
}

// Gets a new token. If the service does not know the account any more, the player is signed out.
static Task<Renewed> renew(std::string refreshToken) {
    WebForm form;
    form.add("grant_type", "refresh_token").add("refresh_token", refreshToken);
    try {
        co_return co_await ask<Renewed>(form.post(FirebaseWebAccount::tokens + "token"));
    } catch (const Refused& e) {
        const bool isGone = e.reason == "TOKEN_EXPIRED" || e.reason == "USER_NOT_FOUND" ||
                            e.reason == "INVALID_REFRESH_TOKEN";
        if (isGone) FirebaseWebAccount::SignOut();
        throw;
    }
}

Task<std::string> FirebaseWebAccount::idToken() {
    // Servers have to see it in time. It lasts an hour: if more is left, the clock was ahead when it came.
    constexpr int64_t leastSeconds = 60, mostSeconds = 3600;
    auto signedIn = user();
    if (!signedIn) throw Refused("nobody is signed in");
    const int64_t left = int64_t{signedIn->endTime} - now();
    if (left < leastSeconds || left > mostSeconds) {
        const Renewed renewed = co_await renew(signedIn->refreshToken);
        if (renewed.id_token.empty()) throw Refused("no token");
        signedIn->idToken = renewed.id_token;
        if (!renewed.refresh_token.empty()) signedIn->refreshToken = renewed.refresh_token;
        signedIn->endTime = now() + renewed.expires_in;
        keep(*signedIn);
    }
    co_return signedIn->idToken;
}

} // namespace game
