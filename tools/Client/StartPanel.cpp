#include "tools/Client/StartPanel.h"

#include "core/log/Logger.h"
#include "engine/device/Application.h"
#include "engine/objects/Scenes.h"
#include "tools/Client/Sample.h"

namespace game {

void StartPanel::onStart() {
    startForLife(startModules());
}

Routine StartPanel::startModules() {
    failed_ = false;
    lines_.clear();
    ModuleManager::ClearError();
    ModuleManager::SetModuleEventHandler(this);
    try {
        co_await ModuleManager::AddDefaultModules(TaskToken());
    } catch (const std::exception& e) {
        OnError("Exception", e.what(), ErrorNextAction::None);
    }
    if (failed_) co_return;
    ready_ = true;
    say("Ready");
    Scenes::load("SampleField");
}

void StartPanel::say(const std::string& line) {
    Logger::Info(line);
    lines_.push_back(line);
}

void StartPanel::OnPreload(ModuleBase<>& module) {
    say(module.Name());
}
void StartPanel::OnPostload(ModuleBase<>& module) {
    for (std::string& line : lines_) {
        if (line == module.Name()) line += ": ready";
    }
}
void StartPanel::OnError(const std::string& errorType, const std::string& error, ErrorNextAction) {
    failed_ = true;
    say(errorType + ": " + error);
}

void StartPanel::onPanel(QuickPanel& panel) {
    panel.corner.x = ready_; // windows have their names on the left
    if (ready_) {
        panel.label("Samples");
        for (const Sample* each : Sample::all()) {
            if (panel.button(each->name)) each->open();
        }
    } else {
        for (const std::string& line : lines_) panel.label(line);
    }
    panel.row([&] {
        if (failed_ && panel.button("Try again")) startForLife(startModules());
        if (panel.button("Quit")) Application::quit();
    });
}

} // namespace game
