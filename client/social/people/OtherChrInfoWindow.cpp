#include "client/social/people/OtherChrInfoWindow.h"

#include "client/social/cards/LicenseWidget.h"
#include "client/ui/windows/Window.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/DetailTeamInfo.h"

namespace game {

AUTHORED(OtherChrInfoLicensePanel, WidgetBase, license)
AUTHORED(OtherChrInfoWindow, WidgetWindow, Panel_license, Btn_Close)

void OtherChrInfoLicensePanel::Set(const DetailTeamInfo& info) {
    license->Set(std::make_shared<AvatarGuildSchema>(info, info.guildJoinState.get()), info.license);
}

void OtherChrInfoWindow::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
}
void OtherChrInfoWindow::DoInvalidate() {
    if (const auto info = getParam<std::shared_ptr<DetailTeamInfo>>()) Panel_license->Set(*info);
}

} // namespace game
