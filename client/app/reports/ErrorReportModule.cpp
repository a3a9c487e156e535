/*
 * Gathers error reports from people and from code, and posts them as a web form to the address
 * that VersionCheckModule gives. ShowReportUI() and ReportAuto() lead to a ReportDocument,
 * DoReport() adds the build's stage and version, and upload() packs the attachments, sends the
 * form and waits for the reply. The routine is started on the module's instance, so nothing is
 * sent without one.
 */
#include "client/app/reports/ErrorReportModule.h"

#include <filesystem>
#include <utility>

#include "client/app/log/LogWriter.h"
#include "client/app/reports/ErrorReportUI.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/session/Session.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "core/json/JsonWriter.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/assets/Zip.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/web/Web.h"

namespace game {

Routine ErrorReportModule::DoInit(TaskToken) {
    listen(WindowManager::reportingBug, ShowReportUI);
    co_return;
}

void ErrorReportModule::onFrame() {
    // This holds in every frame while the fingers stay down; ShowReportUI() refuses while a window
    // is open, so they don't pile up.
    if (Session::IsManager() && Input::touches().size() >= 4) ShowReportUI();
}

const ErrorReportSetting& ErrorReportModule::errorReportSetting() {
    // Static because the function returns a reference, which must outlive the call when the build
    // has no such setting.
    static const ErrorReportSetting none;
    const auto& setting = BuildSetting::currentSetting().errorReportSetting;
    return setting ? *setting : none;
}

std::string ErrorReportModule::ReporterName() {
    // Where names can be edited, this is the one that ErrorReportUI stored with the last report
    // written there.
    if (errorReportSetting().canEditName) return ClientSaveData::LastReporterName.get();
    const Session* session = Session::instance();
    return session ? std::string(session->teamName()) : "NotLoggedIn";
}

std::string ErrorReportModule::environment() {
    JsonWriter json({.beautify = true});
    json.openObject();
    for (const auto& [key, value] : LogWriter::GetEnvString("", "", "", "")) {
        json.key(key);
        json.write(std::string_view(value));
    }
    json.closeObject();
    return json.text();
}

std::string ErrorReportModule::GetScreenShot() {
    // A failed picture must not cost the report: the result is then empty, and upload() leaves the
    // file out.
    try {
        const Picture picture = Screen::photograph();
        if (picture.empty()) return {};
        const std::vector<uint8_t> bytes = picture.toJpeg(25);
        return {bytes.begin(), bytes.end()};
    } catch (const std::exception& e) {
        Logger::Warning(std::string("No screenshot: ") + e.what());
        return {};
    }
}

std::string ErrorReportModule::ZipBuffer(const std::string& content, const std::string& entryName) {
    try {
        return Zip::pack(entryName, content);
    } catch (const std::exception& e) {
        Logger::Error(e.what());
        return {};
    }
}

// --- Who reports ---

static void tell(const std::string& error) {
    Toast::ShowMsg(error.empty() ? Toast::Key("bugreported") : hint("bugreportfailed"));
}

void ErrorReportModule::ShowReportUI() {
    if (!Instance || ErrorReportUI::isOpen()) return;
    const auto written = [](ReportDocument doc) { DoReport(std::move(doc), tell); };
    // The screenshot is an argument, so it is taken before Show() loads the window and doesn't
    // have the window in it. The empty log is left out by upload().
    ErrorReportUI::Show(ReporterName(), errorReportSetting().canEditName, GetScreenShot(), "", written);
}

void ErrorReportModule::ReportAuto(const std::string& subject, const std::string& desc) {
    // Checked before the set is touched: an error met while the address is still unknown isn't
    // marked as reported and can go out later.
    if (!Instance || VersionCheckModule::RedmineUrl().empty()) return;
    // The insertion fails for a known text. Since the description is part of the key, one subject
    // with checkpoint 2 and then with checkpoint 3 makes two reports.
    if (!Instance->reported_.insert(subject + desc).second) return;
    Logger::Log("## [ReportAuto] " + subject);
    if (!LogWriter::Instance) return;
    ReportDocument doc;
    doc.reporterName = ReporterName();
    doc.subject = subject;
    // The exception is made only for its stack trace and isn't thrown.
    doc.desc = desc + "\n\nStacktrace" + Exception(subject).stackTrace() + "\n\n" + environment();
    doc.screenShot = GetScreenShot();
    DoReport(std::move(doc));
}

// --- Sending ---

void ErrorReportModule::DoReport(ReportDocument doc, Sent callback) {
    if (!Instance || VersionCheckModule::RedmineUrl().empty()) return;
    // Stage and version are set here for both kinds of report, over whatever the caller left in
    // them.
    doc.stage = toText(BuildSetting::currentSetting().buildStage);
    doc.version = VersionCheckModule::appVersion();
    Instance->startForLife(upload(std::move(doc), std::move(callback)));
}

// The parameters are taken by value, as the routine still needs the callback after its wait, when
// the caller's variables may be gone.
Routine ErrorReportModule::upload(ReportDocument doc, Sent callback) {
    WebForm form;
    form.inParts()
        .add("isManager", toText(Session::IsManager()))
        .add("stage", doc.stage)
        .add("reporter", doc.reporterName.empty() ? "none" : doc.reporterName)
        .add("subject", doc.subject)
        .add("desc", doc.desc)
        .add("version", doc.version);
    if (!doc.screenShot.empty())
        form.addFile("screenshot.jpg", "screenshot.jpg", "image/jpeg", doc.screenShot);
    for (const auto& [file, content] : doc.attachments) {
        // The log "deepLog.txt" is sent as "deepLog.zip", with an entry that keeps the full name.
        const std::string name = std::filesystem::path(file).stem().string() + ".zip";
        // Empty content and a failed ZipBuffer() both give an empty archive, which is skipped
        // while the rest of the report still goes out.
        const std::string archive = content.empty() ? "" : ZipBuffer(content, file);
        if (!archive.empty()) form.addFile(name, name, "application/zip", archive);
    }
    WebRequest request = form.post(VersionCheckModule::RedmineUrl());
    request.timeout = doc.timeout;
    const WebReply reply = co_await Web::send(std::move(request));
    if (callback) callback(reply.error);
}

} // namespace game
