#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "client/app/modules/ModuleBase.h"
#include "client/app/status/LogMessageType.h"
#include "core/containers/Dictionary.h"
#include "engine/web/WebForm.h"

namespace game {

// Tells the operators what goes wrong: every error in the log and what code reports itself, each title once
// while the program runs. For players whom the server status names it posts other lines of the log too.
class LogWriter : public ModuleBase<LogWriter> {
public:
    using Fields = Dictionary<std::string, std::string>;

    // Reports something, with the bytes of a packet if there are any. Whoever also logs it begins that line
    // with "[DONTSEND]". `forced` takes any title as often as it comes. Any thread may call it.
    void sendLog(const std::string& title, const std::string& stack, const std::string& dump = {},
                 bool forced = false);
    // The same for the main thread, which need not know whether there is a LogWriter.
    static void report(const std::string& title, const std::string& stack, const std::string& dump = {}) {
        if (Instance) Instance->sendLog(title, stack, dump);
    }

    void SetReportUrl(const std::string& reportUrl); // empty: nothing is reported
    // Lines of this kind and those after it are posted, whatever they begin with; for none only errors.
    void SetLogReportLevel(std::optional<LogMessageType> level);

    // What a report says of the client, the player and the device.
    static Fields GetEnvString(const std::string& title, const std::string& stacktrace,
                               const std::string& dump, const std::string& localdate);
    // Adds a value to the reports of the crash service.
    static void SetCustomKey(const std::string& key, const std::string& value);

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnLogIn(TeamInfo& team) override;
    void onFrame() override;
    void onDestroy() override;

private:
    class Listener;
    struct Report;
    Routine PostNetwork(std::string url, WebForm form, bool isOutcome);

    std::shared_ptr<Listener> listener_; // the log has it too
    std::string url_;
};

} // namespace game
