#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/app/reports/ReportDocument.h"
#include "core/json/JsonMembers.h"
#include "core/settings/ServiceSettings.h"
#include "engine/loop/Task.h"

namespace game {

// Makes issues in a Redmine tracker, through its own interface.
namespace RedmineReporter {

// A file that the tracker has, for the issue that names it.
struct Attachment {
    std::string token, filename, content_type;
    JSON_MEMBERS(token, filename, content_type)
};

// The callback comes when the issue was sent, whatever has become of it.
Routine DoReportRoutine(ErrorReportSetting setting, ReportDocument doc, std::function<void()> callback);
// Sends a file to the tracker. The result has no token when the tracker has not taken it.
Task<Attachment> UploadFile(ErrorReportSetting setting, std::string filename, std::string contentType,
                            std::string bytes);

} // namespace RedmineReporter

} // namespace game
