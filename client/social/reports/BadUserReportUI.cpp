/*
 * Collects a complaint about another player in a form and sends it two ways, as a document through
 * ErrorReportModule and as a message to the game server. The short Show gathers the picture and
 * the reporter, the long one opens the form and stores them in it, and OnSubmit turns the fields
 * into a ReportDocument for SubmitReport. Sending destroys the form at once, so what the answer
 * needs later is copied into the callbacks. Giving up goes through Close, which runs the cancel
 * callback.
 */
#include "client/social/reports/BadUserReportUI.h"

#include <utility>

#include "client/app/reports/ErrorReportModule.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/field/loading/SceneLoader.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "engine/animation/Tween.h"
#include "messages/datastore/Reports.h"

namespace game {

AUTHORED(BadUserReportUI, PopupWindow, reporterName, badUserName, description, btnSubmit, btnCancel, btnClose)

std::string BadUserReportUI::ReporterName() {
    const Session* const session = Session::instance();
    return session ? std::string(session->teamName()) : "NotLoggedIn";
}
uint64_t BadUserReportUI::ReporterId() {
    return Session::teamId();
}
bool BadUserReportUI::IsMyUserInfo(const Text& name, uint64_t id) {
    return *name == ReporterName() || id == ReporterId();
}

BadUserReportUI* BadUserReportUI::Show(const Text& badUserName, uint64_t badUserId, Callback onSubmitReported,
                                       Callback onSubmitCanceled) {
    std::string screenshot = ErrorReportModule::GetScreenShot(); // before the form covers it
    return Show(ReporterName(), ReporterId(), badUserName, badUserId, std::move(screenshot),
                std::move(onSubmitReported), std::move(onSubmitCanceled));
}

BadUserReportUI* BadUserReportUI::Show(const Text& reporterName, uint64_t reporterId, const Text& badUserName,
                                       uint64_t badUserId, std::string screenshot, Callback onSubmitReported,
                                       Callback onSubmitCanceled) {
    BadUserReportUI* const form = open("ui/BadUserReportUI", instance_);
    if (!form) return nullptr;
    form->object()->keepAcrossScenes(); // his hero may travel on while he writes
    form->reporterName->setText(*reporterName);
    form->badUserName->setText(*badUserName);
    // The names can be read but not edited, because the two ids stored below belong to them.
    form->reporterName->interactable = form->badUserName->interactable = false;
    form->reporterId_ = reporterId;
    form->badUserId_ = badUserId;
    form->screenshot_ = std::move(screenshot);
    form->onSubmitReported_ = std::move(onSubmitReported);
    form->onSubmitCanceled_ = std::move(onSubmitCanceled);
    return form;
}

void BadUserReportUI::onCreate() {
    onClick(btnSubmit, [this] { OnSubmit(); });
    onClick(btnCancel, [this] { OnCancel(); });
    onClick(btnClose, [this] { OnCancel(); });
    listen(SceneLoader::asked, [this](SceneType next) {
        // The form is kept across scenes, so without this it would also stay open outside of
        // battle scenes. A change from one battle scene to another leaves it alone.
        if (next != SceneType::Battle) OnCancel(); // he leaves the game
    });
}

// Sends the report. Only the address up to the "?" is logged, since the rest may be secret.
static void upload(ReportDocument doc, const BadUserReportUI::Callback& onUploaded,
                   const BadUserReportUI::Callback& onFailure) {
    const std::string& tracker = VersionCheckModule::RedmineUrl();
    // Without a "?" find returns npos, and substr then keeps the whole address.
    const std::string url = tracker.substr(0, tracker.find('?'));
    if (!url.empty()) Logger::Log(">> Upload BadUserReport START: url=" + url);
    // The capture copies both callbacks out of the references, since what they refer to may be
    // gone when the answer comes.
    ErrorReportModule::DoReport(std::move(doc), [=](const std::string& error) {
        Logger::Log(">> Upload BadUserReport END: url=" + url);
        if (!error.empty()) Logger::Log(">> Bad User Report failed : " + error);
        // An empty error text means success. A callback that is absent is skipped.
        if (const BadUserReportUI::Callback& then = error.empty() ? onUploaded : onFailure) then();
    });
}

void BadUserReportUI::SubmitReport(uint64_t reporterId, uint64_t badUserId, ReportDocument doc,
                                   Callback onReported, Callback onFailure) {
    NetMsg::BadUserReport report;
    report.reporterId = reporterId;
    report.badUserId = badUserId;
    // Copied before doc is moved away below.
    report.desc = doc.desc;
    doc.timeout = 30'000;
    upload(std::move(doc), onReported, onFailure);
    // Sent without waiting for the upload, so the server hears of the report even if the document
    // does not get through.
    NetMsgExtension::Request(report);
}

void BadUserReportUI::OnSubmit() {
    const std::pair<TextInput*, float> needed[] = {{reporterName, 2}, {badUserName, 10}, {description, 10}};
    for (const auto& [field, strength] : needed) {
        // The first empty field shakes and ends the attempt, with the form and all that was
        // written still in place.
        if (field->text().empty()) return void(Tween::shake(field->object(), strength, 1));
    }
    ReportDocument doc;
    doc.reporterName = reporterName->text();
    doc.subject = "[BAD USER] " + badUserName->text();
    doc.desc = description->text();
    doc.screenShot = std::move(screenshot_);
    // Holds a copy of the callback and not the form, which is destroyed below while the answer may
    // still be on its way.
    const auto reported = [then = onSubmitReported_] {
        Toast::ShowMsg(Toast::Key("bugreported"));
        if (then) then();
    };
    SubmitReport(reporterId_, badUserId_, std::move(doc), reported, onSubmitCanceled_);
    // Not through Close, which would run the cancel callback for a report that has just been sent.
    // SubmitReport has its own copy of it for a failure.
    Destroy();
}

void BadUserReportUI::OnCancel() {
    Close();
    Destroy();
}

bool BadUserReportUI::Close() {
    // The member is emptied before the call, so a second Close, even one made from within the
    // callback, finds nothing to run.
    if (const Callback canceled = std::exchange(onSubmitCanceled_, {})) canceled();
    return PopupWindow::Close();
}

} // namespace game
