/*
 * Checks that the handler turns reward ids into numbers up to the card limit, and stops at the
 * first that is no number, keeping those found before it.
 */
#include "state/events/EventGameHandlerRandomPickBase.h"

#include <gmock/gmock.h>

#include "data/events/RandomPickTable.h"
#include "records/mail/MailRewardItem.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(EventGameHandlerRandomPick, OffersAsManyCardsAsThereMayBe) {
    TestRegistry registry;
    registry.addTable<RandomPickTable>().randomPickData.maxCardLimitCount = 3;
    const auto event = std::make_shared<EventDataInfo>();
    event->eventType = EventDataType::EventGame_RandomPick;
    // The fourth id would fail to parse, so success shows that nothing past the limit of 3 is
    // read.
    for (const char* id : {"11", "12", "13", "none"}) {
        auto& unit = event->rewards.edit().emplace_back(std::make_shared<EventRewardItemUnit>());
        unit->rewardItem = std::make_shared<MailRewardItem>();
        unit->rewardItem->id = id;
    }
    EventGameHandlerRandomPickBase handler;
    handler.Init(event, 0);

    std::vector<int32_t> ids;
    EXPECT_TRUE(handler.TryGetItemIds(ids));
    EXPECT_THAT(ids, ElementsAre(11, 12, 13));

    const LogCapture log;
    for (const Text& id : {Text(), Text("none")}) {
        event->rewards[1]->rewardItem->id = id;
        EXPECT_FALSE(handler.TryGetItemIds(ids));
        // ids held three numbers before the first round, so the call must empty it before filling
        // it.
        EXPECT_THAT(ids, ElementsAre(11));
    }
    EXPECT_EQ(log.lines().size(), 2u);
}

} // namespace
} // namespace game
