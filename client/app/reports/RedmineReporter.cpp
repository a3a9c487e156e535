/*
 * Makes an issue in two stages: the files go first, each for a token, then the issue itself goes
 * as JSON that lists those tokens. DoReportRoutine() therefore awaits the UploadFile() calls one
 * after another and posts the issue last. Both kinds of request are built by post(), which adds
 * the API key.
 */
#include "client/app/reports/RedmineReporter.h"

#include <filesystem>

#include "client/app/reports/ErrorReportModule.h"
#include "client/net/web/GameClientConfig.h"
#include "core/json/JsonSerialize.h"
#include "core/text/Format.h"
#include "core/text/HttpUtility.h"
#include "engine/web/Web.h"

namespace game::RedmineReporter {

namespace {

// The tracker's own records.
struct Issue {
    // The member names are the keys of Redmine's JSON, so renaming one here changes what the
    // tracker reads.
    std::string project_id = "1";
    std::string subject;
    std::string description;
    int32_t priority_id = 1;
    std::vector<Attachment> uploads;
    JSON_MEMBERS(project_id, subject, description, priority_id, uploads)
};
// Redmine expects the fields inside an outer object, as in {"issue": {"subject": ...}}.
struct PostIssue {
    Issue issue;
    JSON_MEMBERS(issue)
};
struct Upload {
    int32_t id = 0;
    std::string token;
    JSON_MEMBERS(id, token)
};
// The reply to an upload is nested in the same way: {"upload": {"id": 7, "token": ...}}.
struct UploadImageResult {
    Upload upload;
    JSON_MEMBERS(upload)
};

WebRequest post(const ErrorReportSetting& setting, std::string url, const char* type, std::string body) {
    WebRequest request;
    request.url = std::move(url);
    request.method = "POST";
    request.headers.add("X-Redmine-API-Key", setting.apikey);
    request.headers.add("Content-Type", type);
    request.body = std::move(body);
    return request;
}

} // namespace

Routine DoReportRoutine(ErrorReportSetting setting, ReportDocument doc, std::function<void()> callback) {
    // This local hides the function post(), which is why the call further down needs its
    // namespace.
    PostIssue post;
    post.issue.project_id = std::string(setting.projectId);
    post.issue.subject = doc.subject + " - " + doc.reporterName;
    post.issue.description = doc.desc;
    if (!doc.screenShot.empty()) {
        const Attachment file = co_await UploadFile(setting, "screenshot.jpg", "image/jpeg", doc.screenShot);
        post.issue.uploads.push_back(file);
    }
    for (const auto& [name, content] : doc.attachments) {
        // Empty content isn't packed, and a failed ZipBuffer() is empty as well; neither costs an
        // upload.
        const std::string archive = content.empty() ? "" : ErrorReportModule::ZipBuffer(content, name);
        if (archive.empty()) continue;
        const std::string packed = std::filesystem::path(name).stem().string() + ".zip";
        const Attachment file = co_await UploadFile(setting, packed, "application/zip", archive);
        post.issue.uploads.push_back(file);
    }
    const WebRequest request =
        RedmineReporter::post(setting, std::string(setting.uploadUrl), GameClientConfig::ContentType,
                              JsonSerialize::serializeToJson(post));
    co_await Web::send(request);
    if (callback) callback();
}

Task<Attachment> UploadFile(ErrorReportSetting setting, std::string filename, std::string contentType,
                            std::string bytes) {
    // The name becomes part of the address, so characters such as spaces or "&" have to be
    // encoded.
    const std::string url = format(setting.uploadFileUrlFmt, HttpUtility::UrlEncode(filename));
    // The bytes go out as a plain octet stream whatever the file is; its real type travels in the
    // Attachment and reaches the tracker with the issue.
    const WebRequest request = post(setting, url, "application/octet-stream", bytes);
    const WebReply reply = co_await Web::send(request);
    const auto result = JsonSerialize::deserializeFromJson<UploadImageResult>(reply.body);
    co_return {result ? result->upload.token : "", filename, contentType};
}

} // namespace game::RedmineReporter
