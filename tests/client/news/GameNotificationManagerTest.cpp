/*
 * Checks what the client tells a player whose pets come back from a search, both as a toast and as
 * an entry in the notification list. The manager follows one pet at a time and moves on to the
 * next when that one is back or taken. End times are set before OnBattleStageInit, because the pet
 * to follow is already chosen when that call returns.
 */
#include "client/news/GameNotificationManager.h"

#include "client/app/modules/ModuleManager.h"
#include "client/net/NetMsgExtension.h"
#include "data/field/FieldData.h"
#include "engine/objects/Scenes.h"
#include "messages/pets/PetSearches.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/PlayedCompanions.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

TEST(GameNotificationManager, TellsOnceThatAPetIsBack) {
    const auto at = [](int minute) { return TestClock::utc(2026, 3, 1, 12, minute); };
    TestClient client;
    TestClock clock(at(0));
    client.canvas()->need<Canvas>().start(ModuleManager::AddModule<GameNotificationManager>());
    TeamInfo& mine = *Session::getTeamInfo();
    // For -5 the cast wraps -300 to 4294966996, and adding it to the current time wraps again to
    // 300 seconds ago.
    for (const int minute : {-5, 10, 30}) { // one was back before he signed in
        mine.petList.push_back(std::make_shared<PetSchema>());
        mine.petList.back()->searchEndTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(minute * 60);
    }
    GameNotificationManager& manager = *GameNotificationManager::Instance;
    manager.OnBattleStageInit({});
    // The first pet is already back and makes up the "Finished: 1", so the one followed is the
    // next due, at 12:10.
    EXPECT_EQ(manager.petSearching().searchingPet(), mine.petList[1].get());
    EXPECT_EQ(manager.petSearching().GetDesc(), "Finished: 1");
    std::size_t listed = 0;
    manager.OnListUpdated.add([&](const auto& items) { listed = items.size(); });
    manager.FireListUpdated();
    EXPECT_EQ(listed, 1u);
    // Eleven seconds are just more than one round of the news.
    const auto isTold = [&] {
        client.wait(5); // the last toast is gone
        return client.until([] { return toast() == "A pet is back from its search."; }, 11);
    };
    EXPECT_FALSE(isTold());
    // One minute after the second pet is due and 19 before the third, so exactly one toast is
    // expected.
    clock.set(at(11));
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    mine.petList.clear();
    manager.RefreshPet();
    EXPECT_TRUE(manager.petSearching().GetState() == NotificationState::Waiting);
    manager.FireListUpdated();
    EXPECT_EQ(listed, 0u);
}

class PetNews : public PlayedCompanions {};

// The player is quicker than the news, which come every ten seconds.
TEST_F(PetNews, WhoTakesBackAPetAtOnceIsToldOfTheNextOne) {
    client.canvas()->need<Canvas>().start(ModuleManager::AddModule<GameNotificationManager>());
    // Pet 21 is due after (21 - 20) * 60 = 60 seconds and pet 22 after 120, the same on both
    // sides.
    for (const uint32_t id : {21, 22}) {
        bringPet("Fox", id);
        for (TeamInfo* const each : bothSides(player))
            each->findPet(id)->searchEndTime = TimeUtil::GetCurrentUSec() + (id - 20) * 60;
    }
    GameNotificationManager& manager = *GameNotificationManager::Instance;
    manager.OnBattleStageInit({});
    client.frames(2);
    // Pet 21 is back by one second, and the request goes out before the client has had time for
    // its next round.
    skipSeconds(61);
    NetMsg::RecvSearchPet back;
    back.petId = 21;
    NetMsgExtension::Request(back);
    client.wait(11);
    EXPECT_EQ(manager.petSearching().searchingPet(), player.team->findPet(22).get());
    // 61 + 11 + 60 = 132 seconds have now passed, which is beyond the 120 of pet 22.
    skipSeconds(60);
    EXPECT_TRUE(client.until([] { return toast() == "A pet is back from its search."; }, 11));
}

} // namespace
} // namespace game
