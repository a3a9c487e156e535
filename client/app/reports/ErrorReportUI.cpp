/*
 * Fills the report window and turns its fields into a ReportDocument for the callback. Show()
 * keeps the window in _instance and opens no second one while that is set. The screenshot and the
 * log wait in members until report() moves them into the document; Btn_Cancel destroys the window
 * without calling back.
 */
#include "client/app/reports/ErrorReportUI.h"

#include <utility>

#include "client/app/reports/ErrorReportModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ErrorReportUI, PopupWindow, Btn_Report, Btn_Cancel, subject, desc, reporterName)

ErrorReportUI* ErrorReportUI::Show(const std::string& reporterName, bool canEditName, std::string screenshot,
                                   std::string deepLog, Callback callback) {
    if (_instance) return nullptr;
    _instance = LoadUI<ErrorReportUI>("ui/ErrorReportUI");
    if (!_instance) return nullptr;
    _instance->screenshot_ = std::move(screenshot);
    _instance->deepLog_ = std::move(deepLog);
    _instance->callback_ = std::move(callback);
    _instance->reporterName->setText(reporterName);
    _instance->reporterName->interactable = canEditName;
    return _instance;
}

void ErrorReportUI::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Report, [this] { report(); });
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { Destroy(); });
}

void ErrorReportUI::report() {
    // Name and subject are required, the description isn't. These checks come before anything is
    // moved out, so after a shake the window still has its screenshot and log for the next try.
    if (reporterName->text().empty()) {
        Tween::shake(reporterName->object(), 2, 1);
        return;
    }
    if (subject->text().empty()) {
        Tween::shake(subject->object(), 10, 1);
        return;
    }
    // ReporterName() offers this name the next time, where names can be edited.
    ClientSaveData::LastReporterName.set(reporterName->text());
    ReportDocument doc;
    doc.reporterName = reporterName->text();
    doc.subject = subject->text();
    doc.desc = desc->text() + " \n\n " + ErrorReportModule::environment();
    doc.screenShot = std::move(screenshot_);
    doc.attachments.add("deepLog.txt", std::move(deepLog_));
    Destroy();
    if (const auto callback = std::exchange(callback_, nullptr))
        callback(std::move(doc)); // once, however often the button is tapped
}

} // namespace game
