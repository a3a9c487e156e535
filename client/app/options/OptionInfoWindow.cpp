/*
 * Runs the account page: it shows who plays and where, opens the pages of the service, and takes
 * the player out of the game. Logout, choice of characters and withdrawal meet in leaveFor, which
 * notes the goal in wayOut, starts a timer and asks the server. Then leave changes the scene,
 * called by the answer, by a lost line or by the timer. This state belongs to the file and not to
 * the window, so a departure does not depend on the page staying open.
 */
#include "client/app/options/OptionInfoWindow.h"

#include <optional>
#include <utility>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/options/OptionWindow.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/login/LoginModule.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/session/Session.h"
#include "client/news/SystemMsgStore.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/OpenTextWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/web/VexaWebWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "core/settings/BuildSetting.h"
#include "core/text/HttpUtility.h"
#include "core/text/TextUtil.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Desktop.h"
#include "engine/templates/Authored.h"
#include "messages/login/Teams.h"
#include "records/servers/ChannelStatus.h"

namespace game {

AUTHORED(OptionInfoWindow, WidgetWindow, useCouponWindow, tmp_buildNum, tmp_userid, tmp_channel,
         tmp_channelstatus, Btn_CopyUserId, Btn_LogOut, Btn_SelectCharacter, Btn_CS, Btn_Help, Btn_Coupon,
         optional(channelRow), Btn_ChangeChannel, Btn_TermsOfService, Btn_Private, optional(Btn_Credits),
         optional(Btn_WithDrawal), optional(Btn_JpLawPurchase), optional(Btn_JpLawTrade), optional(credits),
         optional(Btn_ReportBug))

constinit Event<> OptionInfoWindow::couponWindowWanted, OptionInfoWindow::pictureWanted;

namespace {

const UrlsInfo& urls() {
    return VersionCheckModule::serverstatus().ServerInfo.Urls;
}

bool isMail(const std::string& url) {
    return url.starts_with("mailto:");
}

// Does it when the player answers yes.
void askFirst(const std::string& question, std::function<void()> action) {
    MessageWindow::ShowYesNo(question, [action](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) action();
    });
}

// One key serves twice: jp_lawtrade picks the string from etcmsg and the file jp_lawtrade.txt.
void showLawText(const std::string& key) {
    OpenTextWindow::OpenTextFile(LocalStringMgr::getString("etcmsg", key, true), key + ".txt");
}

// Where the player goes once the server lets him leave. On a slow line he may ask several times: the first
// answer leads to what he wanted last, and later ones find nothing left to do.
struct WayOut {
    SceneType scene;
    std::shared_ptr<const WithdrawalInfo> withdrawal = nullptr; // to give up the account, or none
};
std::optional<WayOut> wayOut;

// Has the next sign-in give up the account.
void prepare(std::shared_ptr<const WithdrawalInfo> withdrawal) {
    WithdrawalManager::Instance->setWithdrawalInfo(std::move(withdrawal));
    ClientSaveData::PlatformAutoLogin.set(false);
    ClientSaveData::PlatformLoginType.set(-1);
}

void leave() {
    // Takes the goal and empties wayOut in one step, so one departure is carried out once. If the
    // timer has already led to the title screen, an answer that comes after it finds wayOut empty
    // and changes nothing.
    const auto to = std::exchange(wayOut, std::nullopt);
    if (!to) return;
    SystemMsgStore::OnClear();
    PelandroMgr::pelandroLogout();
    if (to->withdrawal) prepare(to->withdrawal);
    // Only the way to the title screen clears the login's step; on the way to the choice of
    // characters it is kept.
    if (to->scene == SceneType::LoginScene && LoginModule::Instance) LoginModule::Instance->ClearStep();
    UnifiedSceneManager::wanted(to->scene);
}

Running impatience; // of whoever waits for the answer

// What happens when no answer comes. The title screen needs none. The choice of characters does, as only the
// server can list them: the player reads that it takes long, and a late answer still leads him there.
Routine losePatience() {
    constexpr float patience = 10; // seconds
    co_await realSeconds(patience);
    // An answer empties wayOut but does not stop this routine. Without this test a player who left
    // after 3 seconds would still read about a timeout 7 seconds later.
    if (!wayOut) co_return;
    if (wayOut->scene == SceneType::LoginScene) co_return leave();
    Toast::ShowMsg(Toast::Key("errormsgs", "timeout"));
}

void leaveFor(WayOut way) {
    GameClient* const client = GameClient::Instance;
    if (!client) return;
    GameTime::Logout();
    // Set before the timer starts and the request goes out, because both end by reading it. A
    // second call replaces the goal and begins the 10 seconds anew.
    wayOut = std::move(way);
    impatience.stop();
    impatience = client->startForLife(losePatience());
    // Each failure ends the wait. One with a serverError is a refusal, and the player stays. One
    // without it counts as a lost line, and then only the way to the title screen goes on, as the
    // choice of characters needs the server's list.
    const auto failed = [](const ReqError& error) {
        impatience.stop();
        const bool isLost = !error.serverError; // with the line
        if (isLost && wayOut && wayOut->scene == SceneType::LoginScene) leave();
    };
    NetMsgExtension::RequestWithLock(
        NetMsg::GoToSelectChr(), [](const NetMsg::GoToSelectChr::Result&) { leave(); }, failed);
}

// From one request to give up the account to the next, the player has to wait. When that ends: USec, 0 for no
// request.
uint32_t endOfWithdrawalPeriod() {
    // A missing manager counts as no request. The 0 that results lies before the present time, so
    // WithdrawalChecker::Check lets the player through.
    const WithdrawalManager* const manager = WithdrawalManager::Instance;
    const int32_t asked = manager ? manager->getWithdrawalApplyTime() : 0;
    return asked == 0 ? 0 : static_cast<uint32_t>(asked + WithdrawalManager::MaxWithdrawalPeriodSec);
}
// Asked at each press: the period may end while the page is open.
class WithdrawalChecker : public ButtonHandler::IChecker {
public:
    bool Check() override { return end_ < TimeUtil::GetCurrentUSec(); }
    void OnFailed() override { Toast::ShowMsg(Toast::KeyWithParam("withdrawalperiodfail", {left_})); }

private:
    // The order of these two matters: members are initialised as they are declared, and left_ is
    // worked out from end_.
    const uint32_t end_ = endOfWithdrawalPeriod();
    const std::string left_ = TimeUtil::GetRemainUSecStringShorten(end_);
};

} // namespace

// --- The ways out ---

void OptionInfoWindow::DoLogout() {
    leaveFor({SceneType::LoginScene});
}
void OptionInfoWindow::DoGoToChrSelect() {
    leaveFor({SceneType::SelectScene});
}

void OptionInfoWindow::OnLogOut() {
    askFirst("confirm_logout", DoLogout);
}
void OptionInfoWindow::OnSelectCharacter() {
    askFirst("confirm_selectcharacter", DoGoToChrSelect);
}

void OptionInfoWindow::OnWithdrawal() {
    // DoInvalidate puts the same check on the button, but only if it found a request at that time.
    // This one holds in either case, before the question is asked.
    WithdrawalChecker period;
    if (!period.Check()) return period.OnFailed();
    askFirst("confirm_withdrawal", [] {
        // The account is read after the yes, and its data are copied into an object of their own.
        // They have to last until leave has logged the player out, since prepare hands them on
        // only after that.
        const auto account = LoginModule::Instance->platformSvr_AuthAccount();
        if (!account) return;
        auto info = std::make_shared<WithdrawalInfo>();
        info->accountType_start = account->accountType_start;
        info->accountType_authed = account->accountType_authed;
        info->userNid = account->userNid;
        leaveFor({SceneType::LoginScene, std::move(info)});
    });
}

// --- The pages of the service ---

std::string OptionInfoWindow::processLinkUrlParameter(const std::string& srcUrl) {
    // Web addresses pass unchanged. A mail address may go through here only once: the result still
    // begins with mailto:, so a second pass would append subject and body again.
    if (!isMail(srcUrl)) return srcUrl;
    const auto text = [](const char* key) {
        return std::string(LocalStringMgr::getString("etcmsg", key, true));
    };
    return srcUrl + "?subject=" + processCSText(text("cs_subject")) +
           "&body=" + processCSText(text("cs_body"));
}

std::string OptionInfoWindow::processCSText(std::string txt) {
    const std::pair<const char*, std::string> places[] = {
        {"{udid}", PlatformUtil::deviceId()},
        {"{clientversion}", VersionCheckModule::appVersion()},
        {"{charid}", toText(Session::teamId())},
        {"{charname}",
         Session::instance() ? Session::instance()->teamName() : Text()}, // last: it is the player's
    };
    // The places are filled one after another, in the order of the table. Were the name filled in
    // first, a character called {udid} would have it replaced by the device's id in the next
    // steps. Encoding comes last, so that an & within a name stays part of the text instead of
    // starting a new parameter.
    for (const auto& [place, value] : places) txt = replaceAll(txt, place, value);
    return HttpUtility::UrlEncode(txt);
}

void OptionInfoWindow::showPage(const std::string& url) {
    VexaWebWindow::ShowWeb(processLinkUrlParameter(url));
}

void OptionInfoWindow::OnCS() {
    const std::string url = processLinkUrlParameter(urls().CS);
    // The address has been through processLinkUrlParameter already, so this calls ShowWeb itself
    // and not showPage, which would process it again. Mail is left to the device, while other
    // addresses open inside the game.
    isMail(url) ? Browser::get().open(url) : VexaWebWindow::ShowWeb(url);
}
void OptionInfoWindow::OnCoupon() {
    useCouponWindow ? couponWindowWanted() : showPage(urls().Coupon);
}

// The picture in the report is of the game, not of these settings and the menu that leads here.
void OptionInfoWindow::OnReportBug() {
    // The order counts: whatever covers the game has to be told to close before the report begins.
    // Where the page is not inside an OptionWindow, there is nothing to close and the report goes
    // on.
    if (auto* const settings = object()->getInParents<OptionWindow>()) settings->Close();
    pictureWanted();
    WindowManager::reportingBug();
}

// --- The page ---

void OptionInfoWindow::OnCopyUserId() {
    Clipboard::get().setText(Session::instance()->TeamId());
    Toast::ShowMsg(Toast::Key("copy_userid"));
}

void OptionInfoWindow::onCreate() {
    const std::pair<Button*, std::function<void()>> buttons[] = {
        {Btn_CopyUserId, [this] { OnCopyUserId(); }},
        {Btn_LogOut, [this] { OnLogOut(); }},
        {Btn_SelectCharacter, [this] { OnSelectCharacter(); }},
        {Btn_CS, [this] { OnCS(); }},
        {Btn_Help, [] { showPage(urls().Help); }},
        {Btn_Coupon, [this] { OnCoupon(); }},
        {Btn_ChangeChannel, [] { Toast::ShowMsg(Toast::Key("help.changechannel")); }},
        {Btn_TermsOfService, [] { showPage(urls().Terms); }},
        {Btn_Private, [] { VexaWebWindow::ShowWeb(urls().Private); }},
        {Btn_Credits,
         [this] {
             if (credits) credits->Show(true);
         }},
        {Btn_WithDrawal, [this] { OnWithdrawal(); }},
        {Btn_ReportBug, [this] { OnReportBug(); }},
        {Btn_JpLawPurchase, [] { showLawText("jp_lawpurchase"); }},
        {Btn_JpLawTrade, [] { showLawText("jp_lawtrade"); }},
    };
    // Optional buttons that the template lacks are null in the table and get no handler.
    for (const auto& [button, action] : buttons) {
        if (button) GUIHelper::AddButtonHandler(button, action);
    }
}

void OptionInfoWindow::Show(bool show) {
    if (credits) credits->Show(false); // the page begins without them
    WidgetWindow::Show(show);
}

void OptionInfoWindow::DoInvalidate() {
    const auto show = [](Button* button, bool shown) {
        if (button) button->object()->setActive(shown);
    };
    // A button for a page is shown only if the server status has an address for it. Coupons are
    // the exception: with useCouponWindow their button stays even when the address is empty, as
    // OnCoupon then needs none.
    show(Btn_CS, !urls().CS.empty());
    show(Btn_Help, !urls().Help.empty());
    show(Btn_TermsOfService, !urls().Terms.empty());
    show(Btn_Private, !urls().Private.empty());
    show(Btn_ReportBug, !VersionCheckModule::RedmineUrl().empty());
    show(Btn_Coupon, useCouponWindow || !urls().Coupon.empty());
    // This goes by the stage of the build and not by the language the player has chosen.
    const bool isJapanese = BuildSetting::runtimeStage() == BuildStage::MAPLE;
    show(Btn_JpLawPurchase, isJapanese);
    show(Btn_JpLawTrade, isJapanese);
    // With a request on record the button gets a new checker at each refresh, which reads the end
    // of the period again.
    if (Btn_WithDrawal && endOfWithdrawalPeriod() != 0) {
        GUIHelper::SetInteractable(Btn_WithDrawal, WithdrawalChecker());
    }

    // Each label below is set in every case, with an empty text where there is no session or
    // channel, so that nothing of an earlier one stays on the page.
    const Session* const session = Session::instance();
    const ChannelStatus* const channel = session ? session->channel.get() : nullptr;
    tmp_userid->setText(session ? session->TeamId() : "");
    tmp_buildNum->setText(VersionCheckModule::appVersion());
    if (channelRow) channelRow->setActive(channel);
    tmp_channel->setText(channel ? channel->name : Text());
    tmp_channelstatus->setText(channel ? LocalStringMgr::getString("channelstatus", toText(channel->status))
                                       : "");
}

} // namespace game
