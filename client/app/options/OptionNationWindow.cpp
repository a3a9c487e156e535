/*
 * Lists the languages on offer and changes to the one that is pressed. DoInvalidate fills the
 * grid, and each button reports back to OnBtnClicked. There the change is made at once with
 * skipConfirmWindow; otherwise the player is asked, and a yes also logs him out by way of
 * OptionInfoWindow.
 */
#include "client/app/options/OptionNationWindow.h"

#include "client/app/options/OptionInfoWindow.h"
#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EnumUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OptionNationWindowBtn, TabMenu)
AUTHORED(OptionNationWindow, WidgetWindow, rows<OptionNationWindowBtn>(grid), skipConfirmWindow)

void OptionNationWindowBtn::Set(LanguageType language, bool selected,
                                std::function<void(LanguageType)> onClicked) {
    // Captures copies, as the callback is used long after this call has returned.
    callback = [=](TabMenu&) { onClicked(language); };
    setSelected(selected);
    setText(LocalStringMgr::getString("nationName", EnumUtil<LanguageType>::ToString(language)));
}

void OptionNationWindow::DoInvalidate() {
    const auto languages = BuildSetting::currentSetting().GetSupportLanguages(Session::IsManager());
    const auto show = [this](LanguageType language, OptionNationWindowBtn& button, bool) {
        button.Set(language, language == LocalData::CurLanguage(),
                   [this](LanguageType chosen) { OnBtnClicked(chosen); });
    };
    grid->SetData2<OptionNationWindowBtn>(languages, show);
}

void OptionNationWindow::OnBtnClicked(LanguageType language) {
    // Pressing the language already in use brings neither a question nor a logout.
    if (language == LocalData::CurLanguage()) return;
    if (skipConfirmWindow) {
        LocalData::changeNationFlag(language);
        return DoInvalidate();
    }
    // The window may be gone when the answer comes, so self is tested before the refresh. The
    // change of language and the logout do not need the window and go ahead without it.
    const auto answered = [self = Ref(this), language](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        LocalData::changeNationFlag(language);
        if (self) self->DoInvalidate();
        OptionInfoWindow::DoLogout();
    };
    MessageWindow::ShowYesNo("confirm_fontchange_logout", answered);
}

} // namespace game
