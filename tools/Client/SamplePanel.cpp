/*
 * Starts the modules one after another, then loads the scene SampleField, while the panel draws a
 * button for each registered sample. ready() needs both the end of that chain and the word of
 * ModuleManager that all are initialized; until then the panel's label points to the log.
 */
#include "tools/Client/SamplePanel.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/text/LocalStringMgr.h"
#include "engine/device/Application.h"
#include "engine/objects/Scenes.h"
#include "tools/Client/Sample.h"

namespace game {

Routine SamplePanel::startModules() {
    co_await ModuleManager::AddModule<LocalStringMgr>();
    co_await ModuleManager::AddModule<OptionManager>();
    co_await ModuleManager::AddModule<VersionCheckModule>();
    co_await ModuleManager::AddModule<ErrorReportModule>();
    co_await ModuleManager::AddDefaultModules(TaskToken());
    // Set after the last await, so if a module fails to start and the routine ends there, ready()
    // stays false.
    added_ = true;
    Scenes::load("SampleField");
}

bool SamplePanel::ready() const {
    return added_ && ModuleManager::Initialized();
}

void SamplePanel::onPanel(QuickPanel& panel) {
    panel.corner.x = 1; // windows have their names on the left
    panel.label(ready() ? "Samples" : "See the log for what is wrong");
    panel.buttonSize.x = 200;
    for (const Sample* each : Sample::all()) {
        // A button returns true in the frame in which it is pressed, and the sample opens right
        // then.
        if (panel.button(each->name)) each->open();
    }
    if (panel.button("Quit")) Application::quit();
}

} // namespace game
