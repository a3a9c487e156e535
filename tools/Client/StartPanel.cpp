/*
 * Drives the client's start as a chain of routines and draws its progress. begin starts startAll,
 * which awaits the modules, the sign-in and then either the game or the samples. Errors come in
 * two ways, as exceptions caught in startAll and as calls of OnError from outside, and both lead
 * to State::failed, where the panel offers another attempt. onPanel draws from state_ and lines_.
 */
#include "tools/Client/StartPanel.h"

#include <algorithm>

#include "client/app/options/OptionManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/login/LoginModule.h"
#include "client/net/web/WebPlatformClient.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Application.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "tools/Client/Play.h"
#include "tools/Client/Sample.h"
#include "tools/Client/SignIn.h"

namespace game {

namespace {

constexpr std::size_t shownLines = 12; // the last ones: the buttons below them stay on the screen

// What players read.
std::string textOf(const std::string& error) {
    // The game's own texts are asked first. Otherwise "socketexception.10061" loses its prefix,
    // and the system gives its message for 10061. Anything else, also a prefix without a number,
    // is shown as it is.
    constexpr std::string_view socket = "socketexception.";
    int32_t number = 0;
    if (LocalStringMgr::hasString("errormsgs", error)) return LocalStringMgr::getString("errormsgs", error);
    if (!error.starts_with(socket) || !tryParse(error.substr(socket.size()), number)) return error;
    return "No connection to the server: " + std::system_category().message(number);
}

std::string connectionState() {
    // lastPing is in seconds: 0.25 shows as 250 ms.
    return format("Connected, server time {0}, {1} ms", TimeUtil::Now().text("HH:mm:ss"),
                  static_cast<int32_t>(GameClient::lastPing * 1000));
}

} // namespace

void StartPanel::onStart() {
    // Counts only once all is ready; until then startAll reports what goes wrong.
    listen(GameClient::connectionLost, [this] {
        if (ready()) OnError("Exception", "disconnected", ErrorNextAction::ReloadLoginScene);
    });
    begin();
}

void StartPanel::begin() {
    state_ = State::starting;
    lines_.clear();
    startForLife(startAll());
}

Routine StartPanel::startAll() {
    try {
        co_await startModules();
        // A module's error can arrive through OnError without an exception here, so the state has
        // to be asked.
        if (failed()) co_return;
        const std::string server = VersionCheckModule::loginServerAddr();
        if (!server.empty()) co_await signIn();
        // A server alone leads into the game. Without one, or with wantsSamples, the start goes on
        // to the samples below.
        if (!server.empty() && !wantsSamples) {
            co_await object()->need<Play>().run();
            // Stays ready while hidden, so that a later loss of the connection passes the check in
            // onStart and OnError shows the panel again.
            state_ = State::ready;
            setEnabled(false);
            co_return;
        }
    } catch (const OperationCanceledException&) { // the program ends
        // Caught before std::exception, so that a cancelled start does not appear as a failure.
        co_return;
    } catch (const std::exception& e) {
        OnError("Exception", e.what(), ErrorNextAction::ReloadLoginScene);
        co_return;
    }
    state_ = State::ready;
    say("Ready");
    Scenes::load("SampleField");
}

Routine StartPanel::startModules() {
    ModuleManager::ClearError();
    ModuleManager::SetModuleEventHandler(this);
    ModuleManager::ReleaseModule<VersionCheckModule>(); // the settings may have changed
    co_await ModuleManager::AddModule<SoundPlayer>();   // the title has music
    co_await ModuleManager::AddModule<LocalStringMgr>();
    co_await ModuleManager::AddModule<OptionManager>();
    co_await ModuleManager::AddModule<VersionCheckModule>();
    if (failed()) co_return; // nothing else is sure
    co_await ModuleManager::AddModule<ErrorReportModule>();
    co_await ModuleManager::AddModule<WebPlatformClient>();
    co_await ModuleManager::AddModule<LoginModule>();
    if (VersionCheckModule::datastatus()) {
        co_await download();
    } else {
        co_await ModuleManager::AddDefaultModules({});
    }
}

// The patch screen shows it in place of this panel. It also starts the other modules.
Routine StartPanel::download() {
    co_await ModuleManager::AddModule<AssetBundleModule>();
    if (failed()) co_return;
    if (patch_) patch_->object()->destroy(); // that of an earlier attempt
    patch_ = Templates::make<PatchWindow>("Ui/PatchWindow", nullptr);
    patch_->object()->keepAcrossScenes();
    setEnabled(false);
    // When this throws, the lines after it are skipped: OnError shows the panel again, and the
    // next attempt removes the window.
    co_await patch_->StartPatch({});
    patch_->object()->destroy();
    setEnabled(true);
}

Routine StartPanel::signIn() {
    LoginModule::Instance->CloseConnections(); // of an earlier attempt
    SignIn& way = LoginModule::Instance->object()->need<SignIn>();
    way.onStep = [this](const std::string& step) { say(step); };
    co_await way.run(VersionCheckModule::loginServerAddr());
    say(connectionState());
}

void StartPanel::say(const std::string& line) {
    Logger::Info(line);
    lines_.push_back(line);
}

void StartPanel::OnPreload(ModuleBase<>& module) {
    if (patch_) patch_->OnPreload(module);
    say(module.Name());
}
void StartPanel::OnPostload(ModuleBase<>& module) {
    // A module's line is found by its bare name, as OnPreload wrote it. With ": ready" added it no
    // longer matches.
    for (std::string& line : lines_) {
        if (line == module.Name()) line += ": ready";
    }
}
void StartPanel::OnError(const std::string& errorType, const std::string& error, ErrorNextAction) {
    state_ = State::failed;
    setEnabled(true);
    say(errorType == "OperationMsg" ? error : textOf(error)); // the operators' own words
}

void StartPanel::onPanel(QuickPanel& panel) {
    panel.corner.x = ready(); // windows have their names on the left
    if (ready()) {
        const GameClient* client = GameClient::Instance;
        if (client && client->IsConnected(false)) panel.label(connectionState());
        panel.label("Samples");
        panel.buttonSize.x = 200;
        for (const Sample* each : Sample::all()) {
            if (panel.button(each->name)) each->open();
        }
    } else {
        // With 20 lines the first is 20 - 12 = 8; with 5 it is 5 - 5 = 0. Without std::min the
        // unsigned difference would wrap around.
        const std::size_t first = lines_.size() - std::min(lines_.size(), shownLines);
        for (std::size_t i = first; i < lines_.size(); ++i) panel.label(lines_[i]);
    }
    panel.row([&] {
        // Comes after the lines are drawn, since begin clears them.
        if (failed() && panel.button("Try again")) begin();
        if (panel.button("Quit")) Application::quit();
    });
}

} // namespace game
