#pragma once

#include <memory>
#include <string>

#include "client/app/modules/ModuleException.h"
#include "client/platform/signin/LoginErrorType.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"

namespace game {

struct WithdrawalInfo;

// The sign-in cannot go on, whatever the player does. The error is a key of "errormsgs".
class LoginFatalException : public Exception {
public:
    const std::string error;
    const ErrorNextAction nextAction; // once the player has read it

    LoginFatalException(const std::string& error, ErrorNextAction nextAction)
        : Exception(error), error(error), nextAction(nextAction) {}
};

// An account platform or a step of the sign-in has refused. Players read the text of "errormsgs" that
// errDetail names, else the one with the type's name.
class LoginPlatformException : public Exception {
public:
    const LoginErrorType errorType;
    const std::string errDetail, errorArg;

    explicit LoginPlatformException(LoginErrorType errorType, const std::string& errDetail = {},
                                    std::string errorArg = {})
        : Exception(toText(errorType) + " " + errDetail),
          errorType(errorType),
          errDetail(errDetail),
          errorArg(std::move(errorArg)) {}
};

// The account has been given up. It still can be taken back.
class LoginWithdrawalException : public Exception {
public:
    const std::shared_ptr<const WithdrawalInfo> withdrawalInfo;

    explicit LoginWithdrawalException(std::shared_ptr<const WithdrawalInfo> withdrawalInfo)
        : Exception("The account has been given up"), withdrawalInfo(std::move(withdrawalInfo)) {}
};

GAME_ENUM(WithdrawalErrorType,
          NotMatchWithdrawalUser, // the player has signed in with another account
          Unknown)

// An account cannot be given up or taken back.
class WithdrawalException : public Exception {
public:
    const WithdrawalErrorType curErrorType;

    explicit WithdrawalException(WithdrawalErrorType errorType)
        : Exception(toText(errorType)), curErrorType(errorType) {}
};

} // namespace game
