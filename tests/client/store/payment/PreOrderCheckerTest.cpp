/*
 * Plays a pre-order reward check against a platform server that the test answers for. The fixture
 * writes the operators' settings to a status file, waits until the version module has read them
 * and sends web requests to the test's server. The tests then hand over receipts or a finished
 * payment, and look at what the server was asked and whether the check has ended.
 */
#include "client/store/payment/PreOrderChecker.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/store/payment/IAPReceiptStoreIAP.h"
#include "core/json/JsonSerialize.h"
#include "core/tools/FileUtil.h"
#include "tests/support/client/PlayedPayments.h"

namespace game {
namespace {

// The operators want two attempts, and rewards of Android's store.
class PreOrderTest : public PlayedPayments {
protected:
    PreOrderTest() {
        FileUtil::writeText(folder.path / "status.json",
                            R"({"ServerInfo": {"ServerState": {"State": "Normal"}},
                                "PreOrderSetting": {"MaxTryCount": 2, "TryPriodSec": 30}})");
        VersionCheckModule::statusFile = folder.path / "status.json";
        SceneObject::create("status")->add<Component>()->start(
            ModuleManager::AddModule<VersionCheckModule>());
        // The tests depend on these settings, so wait until the 2 from the file shows up.
        // ASSERT_TRUE cannot be used in a constructor.
        EXPECT_TRUE(
            client.soon([] { return VersionCheckModule::serverstatus().PreOrderSetting.MaxTryCount == 2; }));
        WebPlatform::Request::platformServerAddr = platform.address();
    }
    // The path is static and would otherwise outlive this test's folder.
    ~PreOrderTest() override { VersionCheckModule::statusFile.clear(); }

    TestPlatform platform;
};

TEST_F(PreOrderTest, ClaimsTheRewardOnce) {
    auto& checker = *SceneObject::create("checker")->add<PreOrderChecker>();
    // An error code and a reply with no resultCode at all must both count as failures.
    for (const char* const failure : {R"({"resultCode": 99})", R"({"message": "Welcome"})"}) {
        platform.answer("Exe/IosPreorderCheck", failure);
        checker.GetReceiptCallback("receipt");
        EXPECT_NE(askedOf(platform), "");
        client.frames(30);
        EXPECT_FALSE(checker.isCheckEnded()) << "after a failure it may try again";
    }
    platform.answer("Exe/IosPreorderCheck", R"({"resultCode": 0})");
    checker.GetReceiptCallback("receipt");
    EXPECT_TRUE(client.soon([&] { return checker.isCheckEnded(); }));
    // Drops what was asked so far, so that the check below sees just what the next receipt causes.
    platform.asked();
    checker.GetReceiptCallback("receipt");
    client.frames(30);
    EXPECT_TRUE(platform.asked().empty());
}

TEST_F(PreOrderTest, EndsAfterItsAttempts) {
    auto& checker = *SceneObject::create("checker")->add<PreOrderChecker>();
    // Time before the start does not count. After it, 20 seconds lie within the 30 second period
    // and 40 lie beyond it.
    wait(40);
    EXPECT_FALSE(checker.isCheckEnded());
    checker.startCheckPreOrderReward();
    wait(20);
    EXPECT_FALSE(checker.isCheckEnded());
    wait(20);
    EXPECT_TRUE(checker.isCheckEnded());
}

// A product "rewardset.name" is a gift, not a purchase.
TEST_F(PreOrderTest, SendsGiftsOfAndroidToTheirOwnPage) {
    platform.answer("Exe/CouponUseVer2_Gift", R"({"resultCode": 0})");
    const std::string order = R"({"orderId": "GPA.1", "productId": "rewardset.pre_order_1"})";
    // The order is JSON text inside the payload, which is itself text inside the receipt, so it is
    // serialized twice.
    const std::string shell = JsonSerialize::serializeToJson(PurchaseUnit_AndroidPayload{order, "s"});
    const std::string text = JsonSerialize::serializeToJson(PurchaseUnit_Receipt{shell, "", "GPA.1"});
    payments().completePayment(std::make_shared<IAPReceiptStoreIAP>(OutsideStore::Product{
        .id = "gift", .storeId = "rewardset.pre_order_1", .transactionId = "GPA.1", .receipt = text}));
    const std::string asked = askedOf(platform);
    EXPECT_TRUE(asked.starts_with("Exe/CouponUseVer2_Gift server_nid=")) << asked;
    // giftItemId is the product without "rewardset." and without underscores, while marketItemId
    // keeps the whole name.
    EXPECT_NE(asked.find("&giftItemId=preorder1&marketItemId=rewardset.pre_order_1&receipt="),
              std::string::npos)
        << asked;
}

} // namespace
} // namespace game
