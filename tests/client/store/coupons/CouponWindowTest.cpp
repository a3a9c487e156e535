/*
 * Types coupon codes into the coupon window and compares the toast after each with the text for
 * its outcome. A shared lambda enters and confirms a code. The order of the codes matters, because
 * later answers depend on which codes are used up, how many wrong ones went before and how long
 * was waited.
 */
#include "client/store/coupons/CouponWindow.h"

#include <gmock/gmock.h>

#include "client/app/options/OptionInfoWindow.h"
#include "client/ui/windows/Window.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/LogCapture.h"
#include "tests/support/client/PlayedPayments.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

TEST_F(PlayedPayments, CouponsAreGoodForOneMail) {
    OptionInfoWindow::couponWindowWanted();
    client.frames(2);
    CouponWindow& window = *WindowManager::getOverlay<CouponWindow>(false);
    EXPECT_TRUE(window.input->editing()) << "what he types walks his hero instead";
    const auto use = [&](const char* code) {
        // A toast left by the code before would end the wait at once and be read as the new
        // answer.
        Toast::SkipToast();
        window.input->setText(code);
        client.click(window.Btn_Confirm);
        client.soon([] { return Toast::isShown(); });
        return toast();
    };
    const auto mails = [&] { return mailboxes.of(player->there()).mails->size(); };
    const std::size_t before = mails();
    const LogCapture log;
    EXPECT_EQ(use("MIDSUMMER"), textOf("coupon", "Result_FAIL_COUPON_NOT_ACTIVE"));
    EXPECT_EQ(use("Welcome"), textOf("coupon", "Result_SUCC"));
    EXPECT_EQ(window.input->text(), "Welcome");
    EXPECT_EQ(use("WELCOME"), textOf("coupon", "Result_FAIL_COUPON_USED"));
    EXPECT_EQ(mails(), before + 1);
    EXPECT_THAT(log.lines(), testing::Contains("Hunter has used the coupon welcome"));
    for (int i = 0; i < 7; ++i)
        EXPECT_EQ(use("a&char_nid=1"), textOf("coupon", "Result_FAIL_COUPON_NOT_EXIST"));
    EXPECT_EQ(use("WANDERER"), textOf("coupon", "Result_FAIL_REQUEST")) << "he guesses";
    // After seven unknown codes even a good one is refused; 61 seconds later the same code is
    // accepted.
    wait(61);
    EXPECT_EQ(use("WANDERER"), textOf("coupon", "Result_SUCC"));

    const TestWebServer hotel([](const auto&) { return TestWebServer::Reply{R"({"message": "Welcome"})"}; });
    WebPlatform::Request::platformServerAddr = hotel.address() + "/";
    EXPECT_EQ(use("WANDERER"), textOf("coupon", "Result_FAIL_REQUEST")) << "that brings no mail";
    // The address is static and would outlast this server, which ends with the test.
    WebPlatform::Request::platformServerAddr.clear();
}

} // namespace
} // namespace game
