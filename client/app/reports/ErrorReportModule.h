#pragma once

#include <functional>
#include <set>
#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/app/reports/ReportDocument.h"

namespace game {

struct ErrorReportSetting;

// Takes reports of errors to the issue tracker that the server status names; without one, none are sent. They
// come from people, through a window, and from code that meets what should never be. Without the module all
// calls do nothing.
class ErrorReportModule : public ModuleBase<ErrorReportModule> {
public:
    // For a state that should never be. Each subject with its description goes out once while the program
    // runs.
    static void ReportAuto(const std::string& subject, const std::string& desc);
    // Opens the report window. A game master does that with four fingers, others with the button for it.
    static void ShowReportUI();
    // The callback hears why it has not arrived, or an empty text. Without a tracker nobody is called.
    using Sent = std::function<void(const std::string& error)>;
    static void DoReport(ReportDocument doc, Sent callback = {});

    static std::string GetScreenShot(); // a JPEG; empty when there is none
    static std::string ReporterName();  // whom a report names unless its author changes that
    static const ErrorReportSetting& errorReportSetting();
    // Where the client runs, for the end of a description.
    static std::string environment();
    // An archive of one file; empty after a failure, which is logged.
    static std::string ZipBuffer(const std::string& content, const std::string& entryName);

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void onFrame() override;

private:
    static Routine upload(ReportDocument doc, Sent callback);

    std::set<std::string> reported_; // subjects with their descriptions
};

} // namespace game
