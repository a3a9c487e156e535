#pragma once

#include <cstdint>
#include <deque>
#include <fstream>
#include <memory>
#include <string>

#include "client/app/status/LogMessageType.h"
#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Something that a scenario tells.
struct LogItem {
    uint32_t time = 0; // USec
    std::string msg;
    std::string stacktrace; // where it comes from: a line for each call
    LogMessageType type = LogMessageType::Log;
};

// A line of the log in the console's list. A tap writes where it comes from into the log.
class TestScenarioLogItem : public Component {
public:
    Ref<Label> txt;

    void Set(const LogItem& item);
    static Color getColor(LogMessageType type);
    void OnClick();

    void onCreate() override;
    COMPONENT

private:
    LogItem item_;
};

// What a scenario tells while it runs, with all errors of the client: on the screen the last hundred entries,
// and in a file of its own in the folder "testlogs" all of them.
class TestScenarioConsole : public Component, public SmartGrid::IDataProvider {
public:
    Ref<Button> Btn_Stop, Btn_Close; // the second one once the scenario was stopped
    Ref<SmartGrid> logGrid;          // rows are TestScenarioLogItem

    void Log(const std::string& text, const std::string& stack, LogMessageType type);
    void OnStop();
    const std::deque<LogItem>& logs() const { return logs_; }

    int32_t count() const override { return static_cast<int32_t>(logs_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
    COMPONENT

private:
    class Errors;

    std::ofstream file_;
    std::deque<LogItem> logs_; // the oldest first
    std::shared_ptr<Errors> errors_;
};

} // namespace game
