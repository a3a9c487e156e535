/*
 * Signs a player in with a wallet in two steps: a code is fetched for this device, then the wallet
 * signs it, and its address and signature go into the result.
 */
#pragma once

#include "client/app/status/VersionCheckModule.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/ILoginPlatformSystem.h"
#include "client/platform/signin/Web3Wallet.h"

namespace game {

// Signs in with the address of a crypto wallet. No edition offers it yet.
class MetamaskSystem : public ILoginPlatformSystem {
public:
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override {
        const std::string url = VersionCheckModule::metaMaskLoginUrl();
        const std::string code = co_await Web3Wallet::GetOtp(PlatformUtil::deviceId());
        // Needs the code from the step before. Only this step heeds the token, and both steps
        // report failure by throwing, so a result that is returned is a success.
        const Web3Wallet::SignResult proof = co_await Web3Wallet::Sign(url, code, taskToken);
        co_return PlatformLoginInfo{.success = true,
                                    .accountType_start = AccountType::Metamask,
                                    .accountType_authed = AccountType::Metamask,
                                    .accountId = proof.accountId,
                                    .guestKey = PlatformUtil::getGuestKey(),
                                    .signature = proof.signature};
    }
};

} // namespace game
