#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/tools/console/TestConfigWindow.h"
#include "client/ui/lists/SmartGrid.h"

namespace game {

class Button;
class ConsoleInput;
class ConsoleMenu;
class ItemCheatPad;
class ItemData;
class NumPad;
class TestScenarioBase;

// Where game masters type commands (ConsoleCommands.h) and choose them from a menu. The back quote key opens
// and closes it. There is one from the client's start on; without it, what is static does nothing.
class Console : public Component, public SmartGrid::IDataProvider {
public:
    // --- From the template ---
    Ref<SmartGrid> logGrid; // rows with a label
    Ref<ConsoleInput> input;
    Ref<SceneObject> root; // shown while the console is open. The object itself always is
    Ref<Button> Btn_exec;
    Ref<NumPad> numPad; // this and the next ones lie over it until they are confirmed
    Ref<ItemCheatPad> itemCheatPad;
    Ref<TestConfigWindow> configWnd;
    Ref<ConsoleMenu> menu;

    static void SetInstance(Console* console) { instance_ = console; }
    static bool HasInstance() { return instance_; }
    static void Show(bool show);
    static bool IsActive();
    static void AddLog(const std::string& txt);
    static void ExecCommand(const std::string& txt); // as if it had been typed
    // Asks for a number from 0 to 2147483647.
    static void ShowNumPad(std::function<void(int64_t)> callback, int64_t defval);
    static void ShowCheatItemPad(const ItemData& item);
    // Asks for the values first. The callback may be none.
    static void ShowConfigWindow(std::shared_ptr<TestConfigWindow::Config> config,
                                 TestConfigWindow::Callback callback);
    // The scenario runs once its values are confirmed.
    static void ShowTestScenarioConfig(TestScenarioBase& scenario);
    // A battle has begun in a field: from now on the server hears who uses the console.
    static void setReportAble();

    int32_t count() const override { return static_cast<int32_t>(logs_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

    int frameOrder() const override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    enum class Use { None, Opened, Reported };

    void DoShow(bool show);
    void DoAddLog(const std::string& txt);
    void refreshLog();
    void execCommand();
    void doExecCommand(const std::string& line);
    void addHistory(const std::string& line);
    void moveHistory(int32_t step);
    void checkReportConsoleUse();
    Routine closeSoon();

    Use checkConsoleUse_ = Use::None;
    uint64_t reportedUserNid_ = 0;
    bool reportAble_ = false;
    bool isManager_ = false;           // whoever is signed in
    std::vector<std::string> history_; // the oldest first
    int32_t historyPosition_ = 0;
    std::deque<std::string> logs_;
    inline static Ref<Console> instance_;
};

} // namespace game
