/*
 * Shows the policies button in chosen editions and opens the two linked pages in the web window.
 * At creation the popup is hidden and judgeRefresh starts, which decides on the main button at
 * once and on the two links after the version check. A link without an address is hidden.
 */
#include "client/login/PoliciesPopups.h"

#include <algorithm>

#include "client/app/options/EulaSettingData.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/web/VexaWebWindow.h"
#include "core/settings/BuildSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PoliciesPopups, Component, ApplyBuildStages, popupObj, Btn_Policies, Btn_Eulas, Btn_Private)

// The address of this edition's licence; empty for none.
static std::string eulaPage() {
    // No setting for this stage gives an empty address, which hides the button and makes OnEulas
    // do nothing.
    const EulaSetting* setting = EulaSettingData::Instance().FindEulaSetting(BuildSetting::runtimeStage());
    return setting ? setting->urlEula : "";
}
static const std::string& privacyPage() {
    return VersionCheckModule::serverstatus().ServerInfo.Urls.Private;
}

void PoliciesPopups::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Policies, [this] { OnPolicies(); });
    GUIHelper::AddButtonHandler(Btn_Eulas, [this] { OnEulas(); });
    GUIHelper::AddButtonHandler(Btn_Private, [this] { OnPrivate(); });
    showPopup(false);
    startForLife(judgeRefresh());
}

Routine PoliciesPopups::judgeRefresh() {
    const bool applies =
        std::ranges::find(ApplyBuildStages, BuildSetting::runtimeStage()) != ApplyBuildStages.end();
    Btn_Policies->object()->setActive(applies);
    // The privacy address comes from the server status, so it is read only once the version check
    // has initialized; the main button depends on the build stage alone and need not wait.
    co_await until(
        [] { return VersionCheckModule::Instance && VersionCheckModule::Instance->Initialized(); });
    Btn_Eulas->object()->setActive(!eulaPage().empty());
    Btn_Private->object()->setActive(!privacyPage().empty());
}

void PoliciesPopups::OnEulas() {
    if (const std::string page = eulaPage(); !page.empty()) VexaWebWindow::ShowWeb(page);
}

void PoliciesPopups::OnPrivate() {
    VexaWebWindow::ShowWeb(privacyPage());
}

} // namespace game
