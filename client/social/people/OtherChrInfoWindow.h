#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class DetailTeamInfo;
class LicenseWidget;

// The profile card of another player.
class OtherChrInfoLicensePanel : public WidgetBase {
public:
    Ref<LicenseWidget> license;

    void Set(const DetailTeamInfo& info);
    COMPONENT
};

// What another player tells of himself. Opened with his DetailTeamInfo, over all other windows.
class OtherChrInfoWindow : public WidgetWindow {
public:
    Ref<OtherChrInfoLicensePanel> Panel_license;
    Ref<Button> Btn_Close;

    bool closeOthers() const override { return false; }
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
