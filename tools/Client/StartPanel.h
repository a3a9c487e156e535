#pragma once

#include <string>
#include <vector>

#include "client/modules/ModuleManager.h"
#include "engine/ui/QuickPanel.h"

namespace game {

// Starts the client's modules and shows each step and what went wrong. Then the first scene comes, and
// samples of the client's windows to try.
class StartPanel : public PanelTool, public ModuleManager::IModuleEventHandler {
public:
    bool ready() const { return ready_; }

    void onStart() override;
    void onPanel(QuickPanel& panel) override;

    void OnPreload(ModuleBase<>& module) override;
    void OnPostload(ModuleBase<>& module) override;
    void OnLog(const std::string& log) override { say(log); }
    void OnError(const std::string& errorType, const std::string& error, ErrorNextAction nextAction) override;
    void OnNotice(const std::string& msg) override { say(msg); }

private:
    Routine startModules();
    void say(const std::string& line);

    std::vector<std::string> lines_;
    bool failed_ = false;
    bool ready_ = false;
};

} // namespace game
