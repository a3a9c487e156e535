#pragma once

#include <string>

#include "client/app/options/CreditsWindow.h"

namespace game {

// The account: who plays, the pages of the service, and the ways out.
class OptionInfoWindow : public WidgetWindow {
public:
    bool useCouponWindow = true; // players type coupons in the game, else on a web page
    Ref<Label> tmp_buildNum, tmp_userid, tmp_channel, tmp_channelstatus;
    Ref<Button> Btn_CopyUserId, Btn_LogOut, Btn_SelectCharacter, Btn_CS, Btn_Help, Btn_Coupon,
        Btn_ChangeChannel, Btn_TermsOfService, Btn_Private;
    Ref<Button> Btn_Credits, Btn_WithDrawal, Btn_JpLawPurchase, Btn_JpLawTrade; // a template may lack these
    Ref<Button> Btn_ReportBug;   // and this, which is shown where the operators take reports
    Ref<CreditsWindow> credits;  // and this
    Ref<SceneObject> channelRow; // hidden where there are no channels; or none

    // Whoever has the window for coupons shows it.
    static Event<> couponWindowWanted;
    // The player reports an error, with a picture of the game: what opens over it closes.
    static Event<> pictureWanted;

    // The player leaves the character, for the login or for another one. Nothing happens when the server
    // refuses it.
    static void DoLogout();
    static void DoGoToChrSelect();

    // A mail address gets a subject and a text with what the support wants to know.
    static std::string processLinkUrlParameter(const std::string& srcUrl);

    void Show(bool show) override;
    void onCreate() override;
    void DoInvalidate() override;
    COMPONENT

private:
    static std::string processCSText(std::string txt);
    static void showPage(const std::string& url);

    void OnCopyUserId();
    void OnLogOut();
    void OnSelectCharacter();
    void OnCS();
    void OnCoupon();
    void OnWithdrawal();
    void OnReportBug();
};

} // namespace game
