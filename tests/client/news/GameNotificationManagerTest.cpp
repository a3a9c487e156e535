#include "client/news/GameNotificationManager.h"

#include "client/app/modules/ModuleManager.h"
#include "data/field/FieldData.h"
#include "engine/objects/Scenes.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

TEST(GameNotificationManager, TellsOnceThatAPetIsBack) {
    const auto at = [](int minute) { return TestClock::utc(2026, 3, 1, 12, minute); };
    TestClient client;
    TestClock clock(at(0));
    client.canvas()->need<Canvas>().start(ModuleManager::AddModule<GameNotificationManager>());
    TeamInfo& mine = *Session::getTeamInfo();
    for (const int minute : {-5, 10, 30}) { // one was back before he signed in
        mine.petList.push_back(std::make_shared<PetSchema>());
        mine.petList.back()->searchEndTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(minute * 60);
    }
    GameNotificationManager& manager = *GameNotificationManager::Instance;
    manager.OnBattleStageInit({});
    EXPECT_EQ(manager.petSearching().searchingPet(), mine.petList[1].get());
    EXPECT_EQ(manager.petSearching().GetDesc(), "Finished: 1");
    std::size_t listed = 0;
    manager.OnListUpdated.add([&](const auto& items) { listed = items.size(); });
    manager.FireListUpdated();
    EXPECT_EQ(listed, 1u);
    const auto isTold = [&] {
        client.wait(5); // the last toast is gone
        return client.until([] { return toast() == "A pet is back from its search."; }, 11);
    };
    EXPECT_FALSE(isTold());
    clock.set(at(11));
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    mine.petList.clear();
    manager.RefreshPet();
    EXPECT_TRUE(manager.petSearching().GetState() == NotificationState::Waiting);
    manager.FireListUpdated();
    EXPECT_EQ(listed, 0u);
}

} // namespace
} // namespace game
