#pragma once

#include <string>

#include "core/generic/Enum.h"

namespace game {

// Why nobody is signed in. The names are keys of "errormsgs".
GAME_ENUM(LoginErrorType, None,
          OperationMsg, // the operators' own words
          Canceled, TimeOut, ServerError, NetworkFailed, PlatformLoginFailed, PlatformCheckFailed,
          PlatformAuthFailed, Disconnected, AppleSignInVersion, AppleSignInInitFail, AppleSignInError,
          AppleNoUserId, AppleNoIdToken, AppleNoResult, AppleInvalidResultCode, AppleUnknownError,
          FBResultNull, FBResultError, FBResultInvalid, FBResultNoAccessToken, GoogleAuthFailed,
          GoogleNoIdToken, GoogleNoResult, GooglePGSFailed, PelandroUserIdNull, PelandroUserTokenNull,
          HuaweiUserIdNull, HuaweiUserTokenNull, Firebase_BindingFail, WithdrawalResultCode, ConnetError,
          SelectGameServerFailed, AuthUserNull, AuthGSDuplicated, AuthGSError,
          Inspect, // the servers rest; the text says for how long
          Unknown)

// What players are told of it.
struct ErrorInfo {
    std::string err;    // a key of "errormsgs", or for OperationMsg and Inspect the text itself
    std::string errArg; // fills the place in that text
    LoginErrorType errType = LoginErrorType::None;
};

} // namespace game
