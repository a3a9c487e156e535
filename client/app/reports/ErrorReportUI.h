#pragma once

#include <functional>
#include <string>

#include "client/app/reports/ReportDocument.h"
#include "client/ui/messages/PopupWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"

namespace game {

// Where somebody writes what is wrong.
class ErrorReportUI : public PopupWindow {
public:
    using Callback = std::function<void(ReportDocument doc)>;

    Ref<Button> Btn_Report, Btn_Cancel;
    Ref<TextInput> subject, desc, reporterName;

    // Opens the window. The callback gets what was written, with the screenshot and the log, or nothing when
    // the player cancels it. The result is none while such a window is open already.
    static ErrorReportUI* Show(const std::string& reporterName, bool canEditName, std::string screenshot,
                               std::string deepLog, Callback callback);
    static bool isOpen() { return _instance; }

    void onCreate() override;
    COMPONENT

private:
    void report();

    std::string screenshot_, deepLog_;
    Callback callback_;
    inline static Ref<ErrorReportUI> _instance;
};

} // namespace game
