#pragma once

#include "client/platform/signin/LoginPlatformManager.h"

namespace game {

// An account platform, which lets the player in with whatever a test wants.
class TestAccountSystem {
public:
    explicit TestAccountSystem(AccountType type) : type_(type) {
        account.accountType_start = account.accountType_authed = type;
        LoginPlatformManager::SetSystem(type, std::make_unique<System>(*this));
    }
    ~TestAccountSystem() { LoginPlatformManager::SetSystem(type_, nullptr); }

    PlatformLoginInfo account{.success = true, .accountId = "ann", .guestKey = "key", .idToken = "token"};
    int logOuts = 0;
    float delay = 0;               // seconds until it answers,
    bool isSilent = false;         // and not before this is false
    std::function<void()> failure; // what it throws; none: it answers

private:
    struct System : ILoginPlatformSystem {
        explicit System(TestAccountSystem& test) : test(test) {}
        Task<PlatformLoginInfo> StartLogin(TaskToken) override {
            if (test.delay > 0) co_await seconds(test.delay);
            co_await until([this] { return !test.isSilent; });
            if (test.failure) test.failure();
            co_return test.account;
        }
        Routine LogOut() override {
            ++test.logOuts;
            co_return;
        }
        TestAccountSystem& test;
    };
    const AccountType type_;
};

} // namespace game
