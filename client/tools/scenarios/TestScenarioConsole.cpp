/*
 * Gathers what a scenario logs and the errors of the whole client into one list on the screen and
 * one CSV file. Errors arrive through Logger on any thread and wait in a locked list until onFrame
 * passes them to Log, which scenarios call directly. Log adds to logs_, and the grid gets its rows
 * through Set. The two buttons call TestScenarioBase::Stop, which calls OnStop back to swap them.
 */
#include "client/tools/scenarios/TestScenarioConsole.h"

#include <mutex>
#include <utility>
#include <vector>

#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeStringUtil.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Folders.h"
#include "engine/templates/Authored.h"

namespace game {

namespace fs = std::filesystem;

AUTHORED(TestScenarioLogItem, Component, txt)
AUTHORED(TestScenarioConsole, Component, Btn_Stop, Btn_Close, logGrid)

// --- A row ---

void TestScenarioLogItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

void TestScenarioLogItem::Set(const LogItem& item) {
    // A copy, as the entry may have left the console's list by the time the row is tapped.
    item_ = item;
    txt->setText(TimeStringUtil::ConvertToDateStringForChat(item.time) + " " + item.msg);
    txt->color = getColor(item.type);
}

Color TestScenarioLogItem::getColor(LogMessageType type) {
    switch (type) {
        case LogMessageType::Error:
            return {1, 0, 0, 1};
        case LogMessageType::Assert:
            return {1, 0, 1, 1};
        case LogMessageType::Warning:
            return {1, 235 / 255.0f, 4 / 255.0f, 1};
        default:
            return {1, 1, 1, 1};
    }
}

void TestScenarioLogItem::OnClick() {
    Logger::Info(item_.stacktrace);
}

// --- Errors of the client ---

// They come from all threads, and are shown by the main one. What goes wrong while one is shown is not taken,
// else it would come again and again.
class TestScenarioConsole::Errors final : public Logger::IOutput {
public:
    // Per thread, so errors of other threads are still taken meanwhile.
    inline static thread_local bool areShown = false;

    int32_t level() const override { return Logger::levelError; }
    void printLine(std::string_view, std::string_view line, int32_t level, uint32_t) override {
        if (level < Logger::levelError || areShown) return;
        const std::lock_guard guard(lock_);
        waiting_.emplace_back(line);
    }
    // The list is swapped out under the lock and shown after its release, so threads that log wait
    // only for the swap.
    std::vector<std::string> take() {
        const std::lock_guard guard(lock_);
        return std::exchange(waiting_, {});
    }

private:
    std::mutex lock_;
    std::vector<std::string> waiting_;
};

void TestScenarioConsole::onFrame() {
    for (const std::string& each : errors_->take()) {
        // Without the marker find gives npos, on which substr would throw. The minimum makes it
        // the length, so the stack is empty. With "Boom" before the marker the split is at 4.
        const std::size_t stack = std::min(each.find("\nStackTrace: "), each.size());
        Log(each.substr(0, stack), each.substr(stack), LogMessageType::Error);
    }
}

// --- The list and the file ---

// Nobody else writes into it, also not a run that began in the same second.
static fs::path freeFile(const std::string& name) {
    const fs::path folder = Folders::data / "testlogs";
    fs::create_directories(folder);
    const std::string begin = name + TimeUtil::Now().toLocal().text("yyMMddHHmm_ss");
    fs::path file = folder / (begin + ".csv");
    for (int32_t i = 2; fs::exists(file); ++i) file = folder / format("{0}_{1}.csv", begin, i);
    return file;
}

void TestScenarioConsole::onCreate() {
    file_.open(freeFile(object()->name));
    errors_ = std::make_shared<Errors>();
    Logger::Add(errors_);
    logGrid->SetData(this, false);
    GUIHelper::AddButtonHandler(Btn_Stop, [] { TestScenarioBase::Stop(false); });
    GUIHelper::AddButtonHandler(Btn_Close, [] { TestScenarioBase::Stop(true); });
    Btn_Close->object()->setActive(false);
}
void TestScenarioConsole::onDestroy() {
    // Logger shares the output, which would otherwise go on collecting lines that nobody takes.
    Logger::Remove([this](const Logger::IOutput& each) { return &each == errors_.get(); });
}

void TestScenarioConsole::Log(const std::string& text, const std::string& stack, LogMessageType type) {
    constexpr std::size_t most = 100;
    // The former value is put back at the end, so a nested call does not unmute the outer one.
    const bool wereShown = std::exchange(Errors::areShown, true);
    logs_.push_back({TimeUtil::GetCurrentUSec(), text, stack, type});
    if (logs_.size() > most) logs_.pop_front();
    logGrid->Refresh(true);
    logGrid->setPos(count() - 1);
    // Keeps the stack of an entry on one line: a CR LF pair becomes "///".
    const std::string calls = replaceAll(replaceAll(stack, "\r", ""), "\n", "///");
    const std::string line = format("{0},\"{1}\",\"{2}\"", type, text, calls);
    Logger::Info(line);
    file_ << line << std::endl; // it shall outlive a crash
    Errors::areShown = wereShown;
}

// The index counts from the oldest entry kept, so once the 101st has pushed one out, each index
// means the next later entry.
void TestScenarioConsole::Set(int32_t idx, SceneObject& obj, bool) {
    obj.need<TestScenarioLogItem>().Set(logs_[idx]);
}

void TestScenarioConsole::OnStop() {
    // TestAll does not call this when it ends by itself, so Btn_Stop then stays until it is
    // pressed.
    Btn_Stop->object()->setActive(false);
    Btn_Close->object()->setActive(true);
}

} // namespace game
