#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "client/ui/messages/PopupWindow.h"
#include "core/containers/Maybe.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"

namespace game {

struct ReportDocument;

// Where the player writes what another one has done. The game server gets it, and the issue tracker, if there
// is one, also with a picture of the screen.
class BadUserReportUI : public PopupWindow {
public:
    using Callback = std::function<void()>;

    Ref<TextInput> reporterName, badUserName, description;
    Ref<Button> btnSubmit, btnCancel, btnClose;

    // The first callback runs once the tracker has it, the second when it could not be sent there or was
    // given up. Without a tracker neither hears of what was sent. Each may be absent.
    static BadUserReportUI* Show(const Text& badUserName, uint64_t badUserId, Callback onSubmitReported = {},
                                 Callback onSubmitCanceled = {});
    // The form itself, with who reports whom and a JPEG of the screen, or none.
    static BadUserReportUI* Show(const Text& reporterName, uint64_t reporterId, const Text& badUserName,
                                 uint64_t badUserId, std::string screenshot, Callback onSubmitReported,
                                 Callback onSubmitCanceled);
    static bool IsMyUserInfo(const Text& name, uint64_t id); // one of them is enough

    // Sends a report without the form. The time-out and what the tracker wants to know of the client are set
    // here.
    static void SubmitReport(uint64_t reporterId, uint64_t badUserId, ReportDocument doc, Callback onReported,
                             Callback onFailure);

    // The name and number of the player. "NotLoggedIn" and 0 without one.
    static std::string ReporterName();
    static uint64_t ReporterId();

    void OnSubmit();
    void OnCancel();

    bool Close() override; // the back key gives up, too
    void onCreate() override;
    COMPONENT

private:
    uint64_t reporterId_ = 0, badUserId_ = 0;
    std::string screenshot_; // a JPEG; empty for none
    Callback onSubmitReported_, onSubmitCanceled_;
    inline static Ref<BadUserReportUI> instance_;
};

} // namespace game
