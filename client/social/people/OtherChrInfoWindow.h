#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class DetailTeamInfo;
class LicenseWidget;
class OtherChrInfoDetailPanel;

// The profile card of another player.
class OtherChrInfoLicensePanel : public WidgetBase {
public:
    Ref<LicenseWidget> license;

    void Set(const DetailTeamInfo& info);
    COMPONENT
};

// Another player, and what one can do with him. Opened with his DetailTeamInfo, over all other windows:
// `TextLinks::get().showOtherChrInfo(teamId)` asks for that.
class OtherChrInfoWindow : public WidgetWindow {
public:
    Ref<OtherChrInfoDetailPanel> Panel_detail;
    Ref<OtherChrInfoLicensePanel> Panel_license;
    Ref<Button> Btn_InviteToParty, Btn_AddFriend, Btn_Whisper, Btn_Block, Btn_Unblock, Btn_ReportBadUser;
    Ref<Button> Btn_Propose, Btn_Adopt; // each may be absent
    Ref<Button> Btn_Close;

    // Asks the player first. The callback, which may be absent, runs once nothing is heard of him any more.
    static void BlockUser(uint64_t teamId, const Text& teamName, std::function<void()> onBlocked = {});

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void offerFamily(bool isOther, bool isBlocked);
    void OnInviteToParty();
    void OnAddFriend();
    void onWhisper();
    void onUnblock();
    void onReportBadUser();

    std::shared_ptr<DetailTeamInfo> info_; // whom it shows
    bool reportingBadUser_ = false;        // what the player writes of somebody has not arrived yet
    double reportedTime_ = 0;              // when he began that
};

} // namespace game
