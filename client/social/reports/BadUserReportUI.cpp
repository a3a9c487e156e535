#include "client/social/reports/BadUserReportUI.h"

#include <utility>

#include "client/app/reports/ErrorReportModule.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "engine/animation/Tween.h"
#include "messages/datastore/Reports.h"

namespace game {

AUTHORED(BadUserReportUI, PopupWindow, reporterName, badUserName, description, btnSubmit, btnCancel, btnClose)

static std::string ReporterName() {
    const Session* const session = Session::instance();
    return session ? std::string(session->teamName()) : "NotLoggedIn";
}

bool BadUserReportUI::IsMyUserInfo(const Text& name, uint64_t id) {
    return *name == ReporterName() || id == Session::teamId();
}

BadUserReportUI* BadUserReportUI::Show(const Text& badUserName, uint64_t badUserId, Callback onSubmitReported,
                                       Callback onSubmitCanceled) {
    std::string screenshot = ErrorReportModule::GetScreenShot(); // before the form covers it
    BadUserReportUI* const form = open("ui/BadUserReportUI", instance_);
    if (!form) return nullptr;
    form->reporterName->setText(ReporterName());
    form->badUserName->setText(*badUserName);
    form->reporterName->interactable = form->badUserName->interactable = false;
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
}

void BadUserReportUI::OnSubmit() {
    const std::pair<TextInput*, float> needed[] = {{reporterName, 2}, {badUserName, 10}, {description, 10}};
    for (const auto& [field, strength] : needed) {
        if (field->text().empty()) return void(Tween::shake(field->object(), strength, 1));
    }
    ReportDocument doc;
    doc.reporterName = reporterName->text();
    doc.subject = "[BAD USER] " + badUserName->text();
    doc.desc = description->text();
    doc.screenShot = std::move(screenshot_);
    doc.timeout = 30'000;
    ErrorReportModule::DoReport(
        std::move(doc), [reported = onSubmitReported_, canceled = onSubmitCanceled_](bool sent) {
            if (sent) Toast::ShowMsg(Toast::Key("bugreported"));
            if (!sent) Logger::Warning("The report of a bad player has not reached the issue tracker");
            if (const Callback& then = sent ? reported : canceled) then();
        });
    NetMsg::BadUserReport report;
    report.reporterId = Session::teamId();
    report.badUserId = badUserId_;
    report.desc = description->text();
    NetMsgExtension::Request(report);
    Destroy();
}

void BadUserReportUI::OnCancel() {
    Close();
    Destroy();
}

bool BadUserReportUI::Close() {
    if (const Callback canceled = std::exchange(onSubmitCanceled_, {})) canceled();
    return PopupWindow::Close();
}

} // namespace game
