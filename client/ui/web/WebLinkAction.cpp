/*
 * Shows a link button only while edition, device, time and team level allow it, and opens its
 * address on a press. onCreate hides the button and judges at once; later each frame asks again
 * through judgeRefresh, which does the work only when the clock's value has changed.
 */
#include "client/ui/web/WebLinkAction.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/platform/PlatformUtil.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/web/VexaWebWindow.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Desktop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WebLinkAction, Component, ApplyToAllStages, ApplyBuildStages, ApplyToAllPlatforms, ApplyPlatforms,
         linkBtn, linkUrl, useWebView, startUSec, endUSec, useCheckLevel, checkLevel)

void WebLinkAction::onCreate() {
    if (!linkBtn) return;
    GUIHelper::AddButtonHandler(linkBtn.get(), [this] { onClick(); });
    linkBtn->setActive(false);
    judgeRefresh();
}
void WebLinkAction::onClick() {
    useWebView ? VexaWebWindow::ShowWeb(linkUrl) : Browser::get().open(linkUrl);
}

void WebLinkAction::judgeRefresh() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (now == prevCheckTime_ || !linkBtn) return;
    prevCheckTime_ = now;
    linkBtn->setActive(judgeBuild() && judgeTime(now) && judgeLevel());
}
bool WebLinkAction::judgeBuild() {
    const auto names = [](const auto& list, auto value) {
        return std::ranges::find(list, value) != list.end();
    };
    // Judged on the first call and kept. With ApplyToAllStages false and an empty ApplyBuildStages
    // the answer is false, and the button stays hidden.
    if (!isForBuild_) {
        const BuildStage stage = BuildSetting::currentSetting().buildStage;
        isForBuild_ = (ApplyToAllStages || names(ApplyBuildStages, stage)) &&
                      (ApplyToAllPlatforms || names(ApplyPlatforms, PlatformUtil::platform));
    }
    return *isForBuild_;
}
bool WebLinkAction::judgeLevel() const {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team a wanted level counts as not reached. With checkLevel 10, level 10 passes and
    // 9 does not.
    return !useCheckLevel || (team && team->level() >= checkLevel);
}

} // namespace game
