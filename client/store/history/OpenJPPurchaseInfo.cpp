/*
 * Sends the age group the player picks to the server, and closes the window once the server has
 * confirmed it.
 */
#include "client/store/history/OpenJPPurchaseInfo.h"

#include "client/ui/windows/Window.h"
#include "messages/store/PlatformPurchases.h"

namespace game {

AUTHORED(OpenJPPurchaseInfo, PopupWindow, Btn_Age15Under, Btn_Age19Under, Btn_Age20Over, Btn_Close)

OpenJPPurchaseInfo* OpenJPPurchaseInfo::ShowJPPurchase() {
    return open("ui/OpenJPPurchaseInfo", wnd);
}

void OpenJPPurchaseInfo::onCreate() {
    using enum OpenJPPurchaseInfoAgeType;
    onClick(Btn_Age15Under, [] { OnSelectAge(Age15Under); });
    onClick(Btn_Age19Under, [] { OnSelectAge(Age19Under); });
    onClick(Btn_Age20Over, [] { OnSelectAge(Age20Over); });
    onClick(Btn_Close, CloseWnd);
}

// A character whose age nobody has asked for has no record yet.
void OpenJPPurchaseInfo::OnSelectAge(OpenJPPurchaseInfoAgeType age) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Picking the group that is already stored sends nothing and leaves the window open.
    if (!team || !wnd || team->jpTradeInfo->selectAgeType == static_cast<int32_t>(age)) return;
    NetMsg::JpTradeAgeConfirm request;
    request.ageType = static_cast<int32_t>(age);
    // Closing waits for the reply, so the window is still there for another try if none comes.
    ask(wnd, request, [](const NetMsg::JpTradeAgeConfirm::Result&) {
        Toast::ShowMsg(Toast::Key("jpageslectdone"));
        CloseWnd();
    });
}

} // namespace game
