/*
 * Checks what receipts and product details work out by themselves, without a client or server:
 * when to try again, which ids match, how prices are written and which fields are sent.
 */
#include "client/store/payment/IIAPReceipt.h"

#include <gtest/gtest.h>

#include "client/store/payment/IAPReceiptStoreIAP.h"
#include "client/store/payment/OtherStores.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

// Ordinary and network errors count alike. Six failures in a row each give 60 seconds, the seventh
// gives 300. A pending payment gets 60 again even after that.
TEST(IAPReceipt, ComesAgainAfterLongerAndLongerWaits) {
    const TestClock clock(TestClock::utc(2024, 5, 1));
    const uint32_t now = TimeUtil::GetCurrentUSec();
    IAPReceiptGalaxy receipt({"order", "item"});
    EXPECT_EQ(receipt.getNextCheckTime(), 0u);
    EXPECT_TRUE(receipt.isPopupErrorMsg());
    std::vector<uint32_t> waits;
    for (int i = 0; i < 7; ++i) {
        receipt.recalcNextCheckTime(i % 2 == 0 ? ReceiptErrorType::Normal : ReceiptErrorType::NetworkFail);
        waits.push_back(receipt.getNextCheckTime() - now);
    }
    EXPECT_EQ(waits, (std::vector<uint32_t>{60, 60, 60, 60, 60, 60, 300}));
    EXPECT_FALSE(receipt.isPopupErrorMsg());
    receipt.recalcNextCheckTime(ReceiptErrorType::Pending);
    EXPECT_EQ(receipt.getNextCheckTime(), now + 60);
}

// Empty ids would equal an empty question, and a receipt would then be taken for somebody's
// purchase.
TEST(IAPReceipt, WithoutNamesIsNobodys) {
    const IAPReceiptStoreIAP phone({});
    const IAPReceiptGalaxy galaxy({});
    const IAPReceiptHuawei huawei({});
    const IAPReceiptOneStore one({});
    for (const IIAPReceipt* const each :
         std::initializer_list<const IIAPReceipt*>{&phone, &galaxy, &huawei, &one})
        EXPECT_FALSE(each->CheckStoreSpecificId("") || each->CheckTransactionId(""));
}

TEST(IAPProductDetail, WritesPricesAsPlayersReadThem) {
    const struct {
        const char *text, *currency;
        double price;
        // Won have no decimals, so 12345.5 becomes 12,346. Without a text to go by, 4.5 stays as
        // it is and is not filled up to 4.50.
        const char* shown;
    } cases[] = {{"$4.99", "USD", 4.99, "4.99"},
                 {"$12,345.5", "USD", 12345.5, "12,345.50"},
                 {"₩12346", "KRW", 12345.5, "12,346"},
                 {"", "USD", 4.5, "4.5"},
                 {"0", "KRW", 0, "0"}};
    for (const auto& each : cases) {
        std::string price, currency;
        IAPProductDetailStoreIAP({.priceText = each.text, .currency = each.currency, .price = each.price})
            .getProductCost(price, currency);
        EXPECT_EQ(price + currency, std::string(each.shown) + each.currency);
    }
}

TEST(IAPReceipt, OfOtherStoresHasTheirWords) {
    using Fields = IIAPReceipt::Fields;
    EXPECT_EQ(IAPReceiptHuawei({.PurchaseToken = "token"}).GetParamsForPurchaseNormal(),
              (Fields{{"receipt", "dG9rZW4="}, {"signature", ""}}));
    IAPReceiptOneStore receipt({.purchaseId = "p1"});
    EXPECT_EQ(receipt.GetParamsForPurchaseNormal(), Fields());
    // The first signature for an id is kept and the second ignored. Reading the fields uses it up,
    // so the next call has none to send.
    IAPReceiptOneStore::AddSignature("p1", "first");
    IAPReceiptOneStore::AddSignature("p1", "second");
    EXPECT_EQ(receipt.GetParamsForPurchaseNormal()[1].second, "Zmlyc3Q=");
    EXPECT_EQ(receipt.GetParamsForPurchaseNormal(), Fields());
}

} // namespace
} // namespace game
