#pragma once

#include <memory>
#include <string>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/login/LogInWindow.h"
#include "client/login/LoginFlow.h"

namespace game {

// Brings a player back whose connection has broken off, to the server and the character that he played. It
// answers by itself what a sign-in asks. After some attempts in vain, or at once when no other one helps, it
// tells him why, and leads to the title screen.
class ReconnectWindow : public Component, public LoginModule::IHandler {
public:
    static constexpr int32_t retryCount = 5; // attempts after the first one
    static constexpr float initialDelay = 1.5f,
                           retryInterval = 7; // seconds before it, and before each of them

    Ref<LabelLocalFormat> outputText; // how far it is

    // False when there is nobody to bring back: then he sees the title screen. Nothing happens while that or
    // such a window is shown.
    static bool Show();
    // Somebody plays, whom the server has not sent away.
    static bool CheckReconnectable();

    void OnProcessResultSet(const LoginStep& step) override;
    void OnProcessStateChanged(bool) override {}
    bool OnProcessError(const ErrorInfo&) override { return true; } // it counts as a failed attempt
    void OnProcessStatus(const std::string& status) override;

    void onFrame() override;
    void onDestroy() override { endSignIn(); }
    COMPONENT

private:
    // The sign-in that was lost.
    struct Lost {
        AccountType accountType;
        uint64_t userNid;
        int32_t gameServerIdx;
    };
    void Init(const Lost& lost);
    Routine StartReconnect(float delay);
    void endSignIn(); // it has succeeded, or is given up
    void registerHandlers();
    void SelectGameServer(const LoginStep::User& user);
    Routine SelectCharacter();

    void processPlatformLoginFail(LoginErrorType errType, const std::string& key, const std::string& arg);
    Routine giveUp(LoginErrorType errType, std::string key, std::string arg);
    void GoToLoginScene();

    Ref<LogInWindow> loginWindow_;
    std::shared_ptr<LoginFlow> loginFlow_; // of this attempt
    bool signsIn_ = false;                 // from the first attempt until he has his character
    Lost lost_{};
    int32_t retryRemainCount_ = retryCount;
    float retrycheckTime_ = 1; // seconds until the text changes
    int32_t dotNum_ = 3;
};

} // namespace game
