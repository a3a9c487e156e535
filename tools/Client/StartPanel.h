#pragma once

#include <string>
#include <vector>

#include "client/app/modules/ModuleManager.h"
#include "client/login/PatchWindow.h"
#include "engine/ui/QuickPanel.h"

namespace game {

// Starts the client's modules, signs in when there is a server, and shows each step and what went wrong. Then
// the game begins; or there are samples of the client's windows to try.
class StartPanel : public PanelTool, public ModuleManager::IModuleEventHandler {
public:
    bool wantsSamples = false; // also with a server

    bool ready() const { return state_ == State::ready; }
    bool failed() const { return state_ == State::failed; }
    const std::vector<std::string>& lines() const { return lines_; }

    void onStart() override;
    void onPanel(QuickPanel& panel) override;

    void OnPreload(ModuleBase<>& module) override;
    void OnPostload(ModuleBase<>& module) override;
    void OnLog(const std::string& log) override { lines_.push_back(log); } // it is in the log already
    void OnError(const std::string& errorType, const std::string& error, ErrorNextAction nextAction) override;
    void OnNotice(const std::string& msg) override { say(msg); }

private:
    enum class State { starting, ready, failed };

    void begin();
    Routine startAll();
    Routine startModules();
    Routine download();
    Routine signIn();
    void say(const std::string& line);

    std::vector<std::string> lines_;
    State state_ = State::starting;
    Ref<PatchWindow> patch_; // as long as the game is downloaded
};

} // namespace game
