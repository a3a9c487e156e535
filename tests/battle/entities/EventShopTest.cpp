/*
 * Opens event shops in a field and follows them from their first frame to their removal. The
 * fixture's helper passes a fixed description and a set of handlers to EventShop::Open, which also
 * puts the shop into the world. Visitors enter by client id, and the handlers record what the shop
 * reports or decide what it allows. The tests go through the copy that other programs receive,
 * buying, visitors who leave while the shop is still going through them, and the countdown that
 * takes it away.
 */
#include "battle/entities/EventShop.h"

#include <gmock/gmock.h>

#include "data/store/StoreMenuCategory.h"
#include "messages/eventshop/EventShop.h"
#include "messages/eventshop/EventShopBuyItem.h"
#include "tests/battle/entities/FieldObjects.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using ShopType = EventShop::ShopType;

class AnEventShop : public FieldObjects {
protected:
    // Handlers left out are simply not asked: a shop opened without them lets visitors in.
    std::shared_ptr<EventShop> open(EventShop::Handlers handlers = {}, uint32_t timeLeft = 60) {
        return EventShop::Open(world,
                               {.eventID = 5,
                                .type = ShopType::ManagerProduct,
                                .npcID = "Merchant",
                                .storeMenu = StoreMenuCategory::Gold,
                                .position = {1, 0, 2},
                                .angle = 90,
                                .startTime = 1000,
                                .timeLeft = timeLeft,
                                .creator = 9},
                               std::move(handlers));
    }
    void enter(EventShop& shop, std::initializer_list<uint64_t> clients) {
        for (const uint64_t client : clients) EXPECT_TRUE(shop.Enter(client, {}));
    }
};

TEST_F(AnEventShop, StandsInTheWorldUnderAnIdOfItsOwn) {
    battle.field.id = "Meadow";
    // Both shops have the same NPC, so the uid at the end of the id is what tells them apart.
    const auto shop = open(), other = open();
    EXPECT_EQ(world.findEntity(shop->getUid()), shop.get());
    EXPECT_NE(shop->ID(), other->ID());
    EXPECT_EQ(shop->ID(), "Merchant_" + std::to_string(shop->getUid()));
    EXPECT_EQ(shop->FieldID(), "Meadow");

    const auto copy = sent(*shop);
    EXPECT_EQ(copy->ID(), shop->ID());
    EXPECT_EQ(copy->EventID(), 5);
    EXPECT_EQ(copy->RaceType(), "Merchant");
    EXPECT_EQ(copy->StoreMenu(), StoreMenuCategory::Gold);
    EXPECT_EQ(copy->StartTime(), 1000);
    EXPECT_EQ(copy->TimeLeft(), 60);
    EXPECT_EQ(copy->getRot(), 90);
    EXPECT_EQ(copy->creatorID(), 9);
    EXPECT_TRUE(copy->IsPrivate());
    EXPECT_EQ(copy->syncRange(), EntitySyncRange::Near);
    // A shop that did not come from Open has no range in which it is synchronized.
    EXPECT_EQ(EventShop(world).syncRange(), EntitySyncRange::None);
}

TEST_F(AnEventShop, SellsOnlyToThoseWhoHaveEntered) {
    int asked = 0;
    bool sells = true;
    // The comma counts the question and then answers with sells as it is at that moment, so the
    // test can change the answer later.
    const auto shop = open({.onBuyItem = [&](auto&&...) { return ++asked, sells; }});
    EXPECT_FALSE(shop->BuyItem(7, {}));
    EXPECT_FALSE(shop->RefreshItems(7, {}));
    EXPECT_EQ(asked, 0);
    enter(*shop, {7});
    EXPECT_TRUE(shop->BuyItem(7, {}));
    EXPECT_TRUE(shop->RefreshItems(7, {})) << "nobody refuses";
    sells = false;
    EXPECT_FALSE(shop->BuyItem(7, {}));
    shop->Leave(7, {});
    EXPECT_FALSE(shop->BuyItem(7, {}));
    // The handler was asked by the two purchases made while client 7 was inside. Those before
    // entering and after leaving were refused without it.
    EXPECT_EQ(asked, 2);
}

TEST_F(AnEventShop, LetsVisitorsGoWhileItSendsAllAway) {
    std::vector<uint64_t> entered, left;
    const auto shop = open({.onEnter = [&](auto&, uint64_t client, auto&) { entered.push_back(client); },
                            .onLeave =
                                [&](EventShop& from, uint64_t client, const NetMsg::EventShop_Leave* msg) {
                                    left.push_back(client);
                                    // Leave() without arguments gives the handler no message.
                                    // Client 1 uses that moment to send client 2 away from within
                                    // the loop, and 2 must still be reported just once.
                                    if (client == 1 && !msg) from.Leave(2, {});
                                }});
    enter(*shop, {1, 1, 2, 3});
    EXPECT_THAT(entered, ElementsAre(1, 1, 2, 3));
    shop->Leave();
    // Client 1 entered twice and was announced twice, but is one visitor and leaves once.
    EXPECT_THAT(left, ElementsAre(1, 2, 3));
    EXPECT_FALSE(shop->IsEntered(3));

    enter(*shop, {1, 2, 3, 4});
    std::vector<uint64_t> met;
    shop->Iterate([&](uint64_t client) {
        met.push_back(client);
        shop->Leave(client, {});
        // Client 3 goes during the first call, before its turn, and is therefore not met. Each
        // client also removes itself, which must not make the loop skip the next one.
        shop->Leave(3, {});
    });
    EXPECT_THAT(met, ElementsAre(1, 2, 4));
}

TEST_F(AnEventShop, CountsWholeSecondsUntilItIsGone) {
    int destroyed = 0;
    const auto shop = open({.onDestroy =
                                [&](EventShop& gone) {
                                    // Adds 1 only if client 7 is still inside, so the final count
                                    // of 1 shows both that the handler ran once and that it ran
                                    // before the visitors were cleared.
                                    destroyed += gone.IsEntered(7);
                                    throw std::runtime_error("no connection");
                                }},
                           2);
    enter(*shop, {7});
    const auto sentShop = sent(*shop);
    // With 2 seconds left, a frame of 3.5 s takes off one. The rest carries over, so that even a
    // frame of 0 s takes off the other.
    sentShop->update(3.5f, 0);
    EXPECT_FALSE(sentShop->shouldDespawn()) << "one second for each frame";
    sentShop->update(0, 0);
    EXPECT_TRUE(sentShop->shouldDespawn());

    LogCapture log;
    // Four frames of 0.5 s make up the 2 seconds; the shop must still be there before each of them
    // and gone after the last.
    for (int frame = 1; frame <= 4; ++frame) {
        EXPECT_FALSE(shop->IsRemovedFromWorld()) << frame;
        world.update(0.5f, frame);
    }
    EXPECT_EQ(world.findEntity(shop->getUid()), nullptr);
    EXPECT_TRUE(shop->IsRemovedFromWorld());
    EXPECT_EQ(destroyed, 1);
    EXPECT_FALSE(shop->IsEntered(7));
    // The exception from onDestroy ends up as one line in the log and does not stop the removal.
    EXPECT_EQ(log.lines().size(), 1);
}

} // namespace
} // namespace game
