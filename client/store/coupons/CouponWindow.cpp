/*
 * Sends a coupon code to the web platform and tells the outcome in a toast. Btn_Confirm and the
 * Enter key both lead to OnConfirm, which posts the code along with server, user and character. A
 * reply goes on to OnResult, an error to the failed callback. Both clear isAsking_, which is set
 * before the post, so that one window has one request under way at a time.
 */
#include "client/store/coupons/CouponWindow.h"

#include "client/app/options/OptionInfoWindow.h"
#include "client/net/login/LoginStep.h"
#include "client/net/stores/MailStock.h"
#include "client/net/web/PurchasePackets.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/platform/PlatformUtil.h"
#include "client/store/payment/IAPSystemBase.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(CouponWindow, ModalWindow, input, Btn_Confirm, Btn_Close)

using WebPlatform::Request;

// Over the settings, which are above all windows.
[[maybe_unused]] static const int wanted =
    OptionInfoWindow::couponWindowWanted.add([] { leadTo({.window = "CouponWindow", .overlay = true}); });

void CouponWindow::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Close, [this] { Close(); });
    listen(input->editEnded, [this](const std::string&, TextInput::End end) {
        if (end == TextInput::End::Enter) OnConfirm();
    });
}

// Lets the player write at once.
void CouponWindow::Show(bool show) {
    ModalWindow::Show(show);
    if (show) input->edit();
}

void CouponWindow::OnConfirm() {
    if (input->text().empty() || isAsking_ || !WebPlatformClient::Instance) return;
    Request request = IAPSystemBase::platformRequest(Request::Url_CouponUse);
    request.insertParam("server_nid", LoginStep::User::selectedGameServerIdx())
        .insertParam("user_nid", Session::userNid())
        .insertParam("char_nid", Session::teamId())
        .insertParam("coupon_sid", input->text())
        .insertParam("marketType", static_cast<int32_t>(IAPSystemBase::marketType))
        .insertParam("deviceId", PlatformUtil::deviceId());
    isAsking_ = true;
    // The window may be gone when the answer comes, so both callbacks hold a Ref and test it
    // before they touch the window. The error text is shown either way.
    const auto failed = [self = Ref(this)](const std::string& error) {
        if (self) self->isAsking_ = false;
        Toast::ShowMsg(error);
    };
    WebPlatformClient::Instance->PostParam<PacketCouponResult>(
        request,
        [self = Ref(this)](const PacketCouponResult* reply) {
            // A reply without content counts as a failed request.
            if (self) self->OnResult(reply ? reply->result_code : PacketCouponResult::Result_FAIL_REQUEST);
        },
        failed);
}

void CouponWindow::OnResult(int32_t resultCode) {
    isAsking_ = false;
    // The position in this list is the result code, so the order has to follow the codes: 4 gives
    // "Result_FAIL_COUPON_USED". A code outside the list, such as 7 or -1, is looked up by its
    // number instead.
    constexpr const char* names[] = {"Result_SUCC",
                                     "Result_FAIL_REQUEST",
                                     "Result_FAIL_COUPON_NOT_EXIST",
                                     "Result_FAIL_COUPON_NOT_ACTIVE",
                                     "Result_FAIL_COUPON_USED",
                                     "Result_FAIL_COUPON_BAD_MARKET_TYPE",
                                     "Result_FAIL_COUPON_BAD_SERVER"};
    const bool isKnown = resultCode >= 0 && resultCode < std::ssize(names);
    Toast::ShowMsg(Toast::Key("coupon", isKnown ? names[resultCode] : toText(resultCode)));
    // The goods come by mail, so the mail status is fetched anew.
    if (resultCode == PacketCouponResult::Result_SUCC) MailStock::refreshMailStatus();
}

} // namespace game
