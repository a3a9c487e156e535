/*
 * Exchanges a provider's proof, or none for a guest, for an account of the cloud with a token. The
 * Authenticate functions build the proof, and authenticate() chooses between a plain sign-in,
 * enter(), and tying the proof to the present guest, linkGuest(). Both end in welcome(), which
 * fetches the token, as does goOnAs() for a user who is still signed in. They share the cloud's
 * current user and the saved FirebaseAnonymousUser, which marks him as a guest, so a change of one
 * has to be matched in the other.
 */
#include "client/platform/signin/FirebaseLoginHelper.h"

#include <algorithm>

#include "client/app/log/MYLOG.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/platform/PostEffectCtrl.h"
#include "client/platform/signin/KitAnswer.h"
#include "client/platform/signin/Logged.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

using ClientSaveData::FirebaseAnonymousUser;

namespace {

using User = CloudAccounts::User;
using Proof = CloudAccounts::Proof;

// When to give up waiting: after a minute, but never while the player is on a provider's own page.
std::function<bool()> patienceFor(const Proof& proof) {
    if (std::holds_alternative<CloudAccounts::Provider>(proof)) return [] { return false; };
    return afterAMinute();
}

// No proof means a guest.
Task<User> signIn(std::optional<Proof> proof) {
    const auto user = proof ? co_await kitAnswer(CloudAccounts::get().signIn(*proof), patienceFor(*proof))
                            : co_await kitAnswer(CloudAccounts::get().signInAnonymously(), afterAMinute());
    // The outer value is empty if the wait was given up, the inner one if the cloud named no user.
    // Either throws, so callers always get a real user.
    if (!user || !*user) throw Exception("The cloud lets nobody in");
    co_return **user;
}

// Sets neither success nor an error: the caller has to add one of them. The authed type comes from
// the edition, whatever provider the player started with.
PlatformLoginInfo accountOf(AccountType type) {
    return {.accountType_start = type,
            .accountType_authed = BuildSetting::currentSetting().firebaseAuthedAccountType};
}

// The account of who has signed in, with a token that proves it.
Task<PlatformLoginInfo> welcome(AccountType type, std::string userId) {
    if (VersionCheckModule::serverGroup() == "DEV") MYLOG::Log("FirebaseLoginHelper", "user {0}", userId);
    const auto token = co_await kitAnswer(CloudAccounts::get().idToken(), afterAMinute());
    // The user is already signed in at this point, yet without a token the sign-in counts as
    // failed. linkGuest() catches this, enter() does not.
    if (!token || token->empty()) throw Exception("The cloud does not say who is signed in");
    PlatformLoginInfo account = accountOf(type);
    account.success = true;
    account.accountId = userId;
    account.idToken = *token;
    co_return account;
}

// The platform may draw a dialog over the game, so effects of the whole picture are off meanwhile.
Proof prove(CloudAccounts::Credential credential) {
    const WithoutPostEffects dialog;
    return credential;
}

// The guest whom this device keeps; empty for none.
std::string knownGuest() {
    // A user with a provider's account is no guest. He is signed out first, so that the anonymous
    // sign-in that follows does not meet him.
    if (FirebaseLoginHelper::checkSignoutRequire()) {
        CloudAccounts::get().signOut();
        return "";
    }
    const auto user = CloudAccounts::get().user();
    return user && FirebaseAnonymousUser.get() ? user->id : "";
}

Task<PlatformLoginInfo> enter(AccountType type, std::optional<Proof> proof) {
    // Has to be read before signIn(), which may change the current user and so hide who was here
    // before.
    const std::string guest = type == AccountType::Guest ? knownGuest() : "";
    const User user = co_await signIn(proof);
    FirebaseAnonymousUser.set(!proof);
    // If the device kept guest "a" and the cloud lets in "a", or if it kept none, all is well. If
    // "b" comes back, the player would land in a foreign account, so "b" is signed out again and
    // the login fails.
    if (guest.empty() || guest == user.id) co_return co_await welcome(type, user.id);
    CloudAccounts::get().signOut();
    FirebaseAnonymousUser.set(false);
    PlatformLoginInfo stranger = accountOf(type);
    stranger.eErrorType = LoginErrorType::PlatformLoginFailed;
    co_return stranger;
}

Task<PlatformLoginInfo> linkGuest(AccountType type, Proof proof) {
    if (type == AccountType::Guest) { // he is one already
        PlatformLoginInfo guest = accountOf(type);
        guest.eErrorType = LoginErrorType::Firebase_BindingFail;
        co_return guest;
    }
    // A link needs a current user to attach the proof to, so a guest is made if nobody is signed
    // in.
    if (!CloudAccounts::get().user()) co_await signIn({});
    const auto result = co_await kitAnswer(CloudAccounts::get().link(proof), patienceFor(proof));
    const auto user = CloudAccounts::get().user();
    // An empty result, from a wait given up, does not equal Done and so fails here too.
    if (result != LinkResult::Done || !user) {
        co_return PlatformLoginInfo::Fail(LoginErrorType::Firebase_BindingFail);
    }
    // Cleared before the token is fetched: the link is made by now, and the user is no guest any
    // more even if welcome() throws.
    FirebaseAnonymousUser.set(false);
    try {
        co_return co_await welcome(type, user->id);
    } catch (const std::exception& e) { // the next sign-in asks for a token again
        MYLOG::Log("FirebaseLoginHelper", "linked, but {0}", e.what());
    }
    // Counts as success but has no idToken, so whoever uses a linked account must be ready for an
    // empty one.
    PlatformLoginInfo account = accountOf(type);
    account.success = true;
    account.accountId = user->id;
    co_return account;
}

Task<PlatformLoginInfo> goOnAs(AccountType type, std::string userId) {
    const auto user = CloudAccounts::get().user();
    // Signs nobody in: it goes on only if the cloud's current user is the very one asked for, and
    // an empty id never matches.
    if (!user || userId.empty() || user->id != userId)
        co_return PlatformLoginInfo::Fail(LoginErrorType::Unknown);
    co_return co_await welcome(type, userId);
}

void warn(const std::exception& e) {
    Logger::Warning(e.what());
}

} // namespace

Task<PlatformLoginInfo> FirebaseLoginHelper::DoLoginFirebase(AccountType type, std::optional<Proof> proof) {
    return logged(enter(type, std::move(proof)));
}
Task<PlatformLoginInfo> FirebaseLoginHelper::DoBindingFirebase(AccountType type, Proof proof) {
    return logged(linkGuest(type, std::move(proof)), warn);
}
Task<PlatformLoginInfo> FirebaseLoginHelper::DoSimpleAuthFirebase(AccountType type, std::string userId) {
    return logged(goOnAs(type, std::move(userId)), warn);
}

Task<PlatformLoginInfo> FirebaseLoginHelper::authenticate(bool guestBinding, AccountType type, Proof proof) {
    return guestBinding ? DoBindingFirebase(type, proof) : DoLoginFirebase(type, proof);
}
Task<PlatformLoginInfo> FirebaseLoginHelper::AuthenticateGoogle(bool guestBinding,
                                                                PlatformLoginInfo account) {
    return authenticate(
        guestBinding, AccountType::Google,
        prove({.provider = "google.com", .idToken = account.idToken, .accessToken = account.authCode}));
}
Task<PlatformLoginInfo> FirebaseLoginHelper::AuthenticateFacebook(bool guestBinding,
                                                                  PlatformLoginInfo account) {
    // The accessToken is taken from idToken, because that is where FbSystem::StartLogin() puts the
    // text of the kit's token.
    return authenticate(guestBinding, AccountType::Facebook,
                        prove({.provider = "facebook.com", .accessToken = account.idToken}));
}
Task<PlatformLoginInfo> FirebaseLoginHelper::AuthenticatePGS(bool guestBinding, std::string authCode) {
    return authenticate(
        guestBinding, AccountType::PGS,
        CloudAccounts::Credential{.provider = "playgames.google.com", .serverCode = authCode});
}

Task<PlatformLoginInfo> FirebaseLoginHelper::AuthenticateAppleIOS(bool guestBinding, std::string idToken,
                                                                  std::string rawNonce) {
    // With a token from Apple this goes the same way as the other providers. Without one there is
    // nothing to link, so binding fails, and a login can only go on as the saved user if he is
    // still signed in.
    if (!idToken.empty()) {
        co_return co_await authenticate(
            guestBinding, AccountType::Apple,
            CloudAccounts::Credential{.provider = "apple.com", .idToken = idToken, .nonce = rawNonce});
    }
    if (guestBinding) co_return PlatformLoginInfo::Fail(LoginErrorType::AppleUnknownError);
    co_return co_await DoSimpleAuthFirebase(AccountType::Apple, ClientSaveData::FirebasePreIOSUserId.get());
}

bool FirebaseLoginHelper::checkSignoutRequire() {
    const auto user = CloudAccounts::get().user();
    // Looks for a part of the name, so "google.com" matches "google". With no user, or one without
    // such a provider, the answer is false.
    return user && std::ranges::any_of(user->providers, [](const std::string& provider) {
               return std::ranges::any_of(
                   std::initializer_list<const char*>{"apple", "google", "playgames", "facebook"},
                   [&](const char* name) { return provider.find(name) != provider.npos; });
           });
}

void FirebaseLoginHelper::SignOut() {
    // A guest stays signed in, because he has no provider through which he could get his account
    // back, and knownGuest() finds him here next time.
    if (!FirebaseAnonymousUser.get()) CloudAccounts::get().signOut();
}

} // namespace game
