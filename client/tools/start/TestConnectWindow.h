#pragma once

#include <memory>
#include <vector>

#include "client/app/modules/ModuleManager.h"
#include "client/login/LoginFlow.h"
#include "client/net/login/LoginModule.h"

namespace game {

class BattleStage;
class LogInWindow;

// Leads a developer who has opened the scene of a field by itself into its battle: it starts the client,
// signs in as a guest, and goes there with the character that was played last. It asks only for a server,
// where that of the last time is not on the list.
class TestConnectWindow : public Component,
                          public LoginModule::IHandler,
                          public ModuleManager::IModuleEventHandler {
public:
    inline static Ref<TestConnectWindow> inst; // the last one

    // The stage may be none: then the developer is only signed in. None while the title is shown, and for a
    // battle that needs no server.
    static TestConnectWindow* Show(BattleStage* battleStage);
    static bool CheckReconnectable(); // somebody plays

    // --- The sign-in ---
    void OnProcessResultSet(const LoginStep& step) override;
    void OnProcessStateChanged(bool) override {}
    bool OnProcessError(const ErrorInfo& error) override;
    void OnProcessStatus(const std::string& status) override;

    // --- The modules ---
    void OnPreload(ModuleBase<>&) override {}
    void OnPostload(ModuleBase<>&) override {}
    void OnLog(const std::string&) override {}
    void OnError(const std::string& errorType, const std::string& error, ErrorNextAction nextAction) override;
    void OnNotice(const std::string&) override {}

    void onStart() override { startForLife(DoStart()); }

private:
    using Servers = std::vector<std::shared_ptr<NetMsg::GameServerStatus>>;

    Routine DoStart();
    Routine InitializeModules(TaskToken taskToken);
    void CreateLogInWindow();
    void OnException(const std::exception& e);
    Routine ShowSelectGameServerWindow(Servers userGameServerList);
    Routine SelectTeam(TaskToken taskToken);
    Routine ShowPurchaseInfoWindow();
    Routine InitTest();
    void fail(const std::string& error);
    void closeLoginWindow();
    void letGo(); // what follows belongs to the game
    void Release();

    Ref<LogInWindow> loginWindow_; // tells how far it is
    std::string fieldId_;          // that was opened; empty for none
    std::shared_ptr<LoginFlow> loginFlow_;
    bool isRefused_ = false; // a message says why, and leads to the title
};

} // namespace game
