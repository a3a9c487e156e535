/*
 * Runs typed lines through ConsoleCommands and keeps their history and a log of what they
 * answered. The static functions pass their work to the one instance, while onFrame watches the
 * keys and opens or closes the window through DoShow. A line goes from execCommand to
 * doExecCommand, which runs it and only then stores it in the history. Opening also marks the
 * console as used, and checkReportConsoleUse looks at that mark in each frame until it can tell
 * the server.
 */
#include "client/tools/console/Console.h"

#include <limits>
#include <utility>

#include "client/app/storage/ClientSaveData.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/tools/cheats/ConsoleMenu.h"
#include "client/tools/console/ConsoleCommands.h"
#include "client/tools/console/ConsoleInput.h"
#include "client/tools/console/ItemCheatPad.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/TopPanel.h"
#include "core/text/TextUtil.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameOrder.h"
#include "engine/templates/Authored.h"
#include "messages/datastore/Reports.h"

namespace game {

AUTHORED(Console, Component, logGrid, input, root, Btn_exec, numPad, itemCheatPad, configWnd, menu)

void Console::onCreate() {
    history_ = ClientSaveData::ConsoleHistory.get();
    GUIHelper::AddButtonHandler(Btn_exec, [this] { execCommand(); });
    listen(input->editEnded, [this](const std::string&, TextInput::End end) {
        if (end == TextInput::End::Enter) execCommand();
    });
    logGrid->SetData(this, false);
    root->add<TopPanel>(); // what is typed there means nothing to the game
}

// --- Open and closed ---

// Whoever else hears the back key comes later.
int Console::frameOrder() const {
    return FrameOrder::modules;
}

void Console::onFrame() {
    checkReportConsoleUse();
    // The exchange yields the value of the frame before, so the loss of the manager's rights is
    // seen in exactly one frame.
    const bool wasManager = std::exchange(isManager_, Session::IsManager());
    if (!isManager_) {
        if (wasManager) DoShow(false); // somebody else signs in, who could not close it
        return;
    }
    if (!root->activeSelf()) {
        // The return below keeps the press that opens the console from reaching the check that
        // closes it.
        if (Input::wentDown(Key::backQuote)) DoShow(true);
        return;
    }
    if (Input::wentDown(Key::backQuote) || Input::wentDown(Key::escape)) {
        Input::use(Key::escape); // one press closes one thing
        start(closeSoon());
    }
    if (Input::wentDown(Key::up)) moveHistory(-1);
    if (Input::wentDown(Key::down)) moveHistory(1);
}
Routine Console::closeSoon() {
    // Until the next frame IsActive still answers true, so whoever asks later in this frame finds
    // the console open.
    co_await nextFrame();
    DoShow(false);
}

void Console::Show(bool show) {
    if (instance_) instance_->DoShow(show);
}
bool Console::IsActive() {
    return instance_ && instance_->root->activeSelf();
}

void Console::DoShow(bool show) {
    // Done on opening as well as on closing, so a pad left open earlier does not come back with
    // the console.
    for (Component* const part : std::initializer_list<Component*>{numPad, itemCheatPad, configWnd}) {
        part->object()->setActive(false);
    }
    root->setActive(show);
    if (!show) return;
    checkConsoleUse_ = Use::Opened;
    menu->Init();
    // Lines logged while the console was closed are in logs_ but not yet in the grid, as DoAddLog
    // refreshes it only when open.
    refreshLog();
    input->edit();
}

// --- Lines ---

void Console::execCommand() {
    const std::string line(trim(input->text()));
    input->edit(); // for the next line
    if (line.empty()) return;
    doExecCommand(line);
    input->setText("");
}

// What a command throws ends it: the line stays, to be mended.
void Console::doExecCommand(const std::string& line) {
    ConsoleCommands::executeCommand(line);
    addHistory(line);
    DoAddLog(line);
}
void Console::ExecCommand(const std::string& txt) {
    if (instance_) instance_->doExecCommand(txt);
}

void Console::addHistory(const std::string& line) {
    // Only the line just before is compared: "a", "a" is kept once, but "a", "b", "a" are three
    // entries.
    if (history_.empty() || history_.back() != line) history_.push_back(line);
    ClientSaveData::ConsoleHistory.set(history_);
    // One past the newest, so that the next step up lands on the line just run.
    historyPosition_ = static_cast<int32_t>(history_.size());
}

// Past either end it goes on at the other.
void Console::moveHistory(int32_t step) {
    // With 3 lines and position 3, steps up give 2, 1, 0 and then 2 again; a step down from 3
    // gives 0. Without history the position can become -1, so emptiness is checked before it is
    // used as an index.
    const auto size = static_cast<int32_t>(history_.size());
    historyPosition_ += step;
    if (historyPosition_ < 0) historyPosition_ = size - 1;
    if (historyPosition_ >= size) historyPosition_ = 0;
    input->setText(history_.empty() ? "" : history_[historyPosition_]);
    input->setCaret(std::numeric_limits<int32_t>::max());
}

// --- The log ---

void Console::AddLog(const std::string& txt) {
    if (instance_) instance_->DoAddLog(txt);
}

void Console::DoAddLog(const std::string& txt) {
    constexpr std::size_t most = 100;
    logs_.push_back(txt);
    // One line comes in at a time, so dropping one is enough: the 101st pushes out the oldest.
    if (logs_.size() > most) logs_.pop_front();
    if (root->activeSelf()) refreshLog();
}

void Console::refreshLog() {
    logGrid->Refresh(true);
    // Rows count from 0, so the newest of 100 lines is row 99.
    logGrid->setPos(count() - 1);
}

void Console::Set(int32_t idx, SceneObject& obj, bool) {
    GUIHelper::setText(obj.getInTree<Label>(), logs_[idx]);
}

// --- What lies over it ---

void Console::ShowNumPad(std::function<void(int64_t)> callback, int64_t defval) {
    if (instance_)
        instance_->numPad->Show({}, std::move(callback), defval, std::numeric_limits<int32_t>::max());
}

void Console::ShowCheatItemPad(const ItemData& item) {
    if (instance_) instance_->itemCheatPad->Show(item);
}

void Console::ShowConfigWindow(std::shared_ptr<TestConfigWindow::Config> config,
                               TestConfigWindow::Callback callback) {
    if (instance_) instance_->configWnd->Show(std::move(config), std::move(callback));
}

void Console::ShowTestScenarioConfig(TestScenarioBase& scenario) {
    if (!instance_) return;
    const auto config = scenario.CreateTestConfig();
    // The window and this callback share one config, so the contexts are made from the values as
    // confirmed. The scenario is checked again because time passes until then; the console closes
    // even if it is gone.
    ShowConfigWindow(config, [config, scenario = Ref(&scenario)](TestConfigWindow::Config&) {
        if (scenario) TestScenarioBase::Start(*scenario, scenario->CreateTestContexts(*config), config);
        Show(false);
    });
}

// --- The server hears who uses it: each account once ---

void Console::setReportAble() {
    if (instance_) instance_->reportAble_ = true;
}

void Console::checkReportConsoleUse() {
    // An opening before the first battle is not lost: the mark stays Opened until setReportAble
    // has been called.
    if (checkConsoleUse_ != Use::Opened || !reportAble_) return;
    const TeamInfo* const team = Session::getTeamInfo();
    const uint64_t userNid = team ? team->team.userNid : 0;
    // Without an account the mark also stays, and the next frame tries again.
    if (userNid == 0) return;
    checkConsoleUse_ = Use::Reported; // whoever signs in next has not opened it
    // The new account is stored and the former one compared in one step. If account 7 opens the
    // console twice in a row, one report goes out; account 8 after it causes another.
    if (userNid == std::exchange(reportedUserNid_, userNid)) return;
    NetMsg::GMConsoleUseReport report;
    report.reporterId = userNid;
    NetMsgExtension::Request(report);
}

} // namespace game
