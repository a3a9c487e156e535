#pragma once

#include "client/platform/signin/LoginPlatformManager.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "tests/support/Finish.h"
#include "tests/support/login/TestEdition.h"

namespace game {

// The ways to sign in are made anew, as the test's edition and its kits want them.
class TestWays {
public:
    TestEdition edition;

    TestWays() {
        forget();
        edition.settings.useFirebaseLogin = edition.settings.useWebviewLogin = false;
    }
    ~TestWays() { forget(); }

    static void forget() {
        for (int32_t type = 0; type < 10; ++type) LoginPlatformManager::SetSystem(AccountType{type}, nullptr);
    }
    // Null for none.
    static ILoginPlatformSystem* get(TestEngine& engine, AccountType type) {
        return finish(engine, LoginPlatformManager::GetOrCreateSystem(type)).get();
    }
    // "Google ann token", or why not.
    static std::string outcome(TestEngine& engine, Task<PlatformLoginInfo> task) {
        try {
            const PlatformLoginInfo account = finish(engine, std::move(task));
            if (!account.success) return toText(account.eErrorType);
            return toText(account.accountType_authed) + " " + account.accountId + " " + account.idToken;
        } catch (const std::exception& e) {
            return e.what();
        }
    }
    static std::string signIn(TestEngine& engine, AccountType type) {
        return outcome(engine, get(engine, type)->StartLogin({}));
    }
};

} // namespace game
