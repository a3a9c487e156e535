#pragma once

#include <string>
#include <vector>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/net/login/LoginModule.h"
#include "client/net/web/WebPlatform.h"
#include "client/platform/signin/LoginExceptions.h"
#include "server/GameServer.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestGame.h"

namespace game {

// A client that is about to sign in at the sample game's server, step by step.
class TestLogin : public TestClient {
public:
    TestGame game;

    TestLogin() {
        VersionCheckModule::testLoginServer = game.server.wire.address();
        VersionCheckModule::statusFile = sampleDataDir() / "ServerStatus.json";
        owner->start(ModuleManager::AddModule<VersionCheckModule>());
        owner->start(ModuleManager::AddModule<LoginModule>());
    }
    ~TestLogin() {
        VersionCheckModule::testLoginServer.clear();
        VersionCheckModule::statusFile.clear();
        WebPlatform::Request::platformServerAddr.clear();
    }

    LoginModule& login() const { return *LoginModule::Instance; }

    // Runs it to its end. Empty when it has brought its record, else what it throws; of a refusal the type,
    // the text's key and what fills that: "ServerError signin.expired".
    template <class Process>
    std::string run(std::shared_ptr<Process> process, TaskToken taskToken = {}) {
        std::string outcome = "it still runs";
        owner->start(attempt(process, std::move(taskToken), outcome));
        soon([&] { return outcome != "it still runs"; });
        return outcome;
    }
    template <class Process, class... Arguments>
    std::string run(Arguments&&... arguments) {
        return run(std::make_shared<Process>(std::forward<Arguments>(arguments)...));
    }

    Component* const owner = SceneObject::create("sign-in")->add<Component>();

private:
    template <class Process>
    static Routine attempt(std::shared_ptr<Process> process, TaskToken taskToken, std::string& outcome) {
        try {
            co_await LoginModule::Instance->Process2(process, taskToken);
            outcome = "";
        } catch (const LoginPlatformException& e) {
            outcome = toText(e.errorType) + " " + e.errDetail + (e.errorArg.empty() ? "" : " " + e.errorArg);
        } catch (const std::exception& e) {
            outcome = e.what();
        }
    }
};

} // namespace game
