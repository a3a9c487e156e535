#pragma once

#include <string>

#include "client/app/modules/TaskToken.h"
#include "engine/loop/Task.h"

namespace game::Web3Wallet {

// Who the player is, proved by his crypto wallet.
struct SignResult {
    std::string accountId; // the wallet's address
    std::string signature; // of the code
};

// A code of the platform server that the wallet has to sign. Throws an Exception with what went wrong.
Task<std::string> GetOtp(std::string deviceId);
// Opens the wallet's page, which leaves its answer in the clipboard. Throws "sign error" for another text.
Task<SignResult> Sign(std::string url, std::string otp, TaskToken taskToken);

} // namespace game::Web3Wallet
