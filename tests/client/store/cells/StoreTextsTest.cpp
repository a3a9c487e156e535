/*
 * Checks the short texts of a store entry: how many the player may still buy, and how long it
 * takes until the limit begins anew. The clock is set by hand where the text depends on the time.
 */
#include "client/store/cells/StoreTexts.h"

#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(StoreTexts, TellWhatIsLeft) {
    const SampleData data;
    const TestClient client;
    StoreData entry;
    entry.restrictLimit = 3;
    entry.restrictType = StoreRestrictType::Account;
    entry.restrictResetType = StoreRestrictResetType::Day;
    // Both numbers are taken off the limit of 3: with 1 and 1 there is 1 left. With 2 and 1 there
    // is none left, but as one is still being paid for it is not called sold out.
    const std::tuple<StoreTable::PurchasedCount, bool, const char*> cases[] = {
        {{false, 0, 0}, true, ""},
        {{true, 1, 0}, true, "2 left today"},
        {{true, 1, 1}, false, "1 left today (account)"},
        {{true, 2, 1}, false, "Being paid for"},
        {{true, 3, 0}, true, "Sold out today"}};
    for (const auto& [count, shortForm, text] : cases)
        EXPECT_EQ(StoreTexts::getBuyableString(entry, count, shortForm), text);
}

// Limits begin anew with the game's days, weeks and months. A week of it begins on a Wednesday.
TEST(StoreTexts, TellWhenMoreComes) {
    const SampleData data;
    const TestClient client;
    const TestClock clock(TestClock::local(2024, 1, 30, 23, 59, 30));
    // The clock stands at a Tuesday, so the day and the week both end in 30 seconds. January has
    // one more day, and the 30 seconds beyond it are not told.
    const std::pair<StoreRestrictResetType, const char*> cases[] = {
        {StoreRestrictResetType::Day, "30 s until more come"},
        {StoreRestrictResetType::Week, "30 s until more come"},
        {StoreRestrictResetType::Month, "1 d until more come"}};
    for (const auto& [type, text] : cases)
        EXPECT_EQ(StoreTexts::getResetTimeString(StoreTexts::nextReset(type).get()), text);
    EXPECT_TRUE(StoreTexts::nextReset(StoreRestrictResetType::None).absent());
    EXPECT_EQ(StoreTexts::getRemainTimeString(TestClock::local(2024, 1, 30, 23, 59, 25)), "-5 s");
}

} // namespace
} // namespace game
