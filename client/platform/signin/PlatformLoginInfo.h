#pragma once

#include <string>

#include "client/platform/signin/LoginErrorType.h"
#include "core/settings/AccountType.h"

namespace game {

// How a sign-in with an account platform ended. Texts that the platform does not have are empty.
struct PlatformLoginInfo {
    bool success = false;
    LoginErrorType eErrorType = LoginErrorType::None;
    AccountType accountType_start = AccountType::PGS;  // that the player chose
    AccountType accountType_authed = AccountType::PGS; // that the platform server has to check
    std::string accountId;
    std::string guestKey; // opens the account of a guest
    std::string idToken;
    std::string authCode;
    std::string pgsUserNid; // which of the game accounts behind a Play Games account
    std::string signature;
    std::string loginTempKey; // for the next sign-in
    std::string pgsUserName;

    static PlatformLoginInfo Fail(LoginErrorType errorType) { return {.eErrorType = errorType}; }
};

// Who the player is at Play Games, as a server can check it.
struct PlatformLoginPGSInfo {
    std::string pgsId;
    std::string pgsAuthCode;

    bool isSucessPGSAuth() const { return !pgsAuthCode.empty(); }
};

} // namespace game
