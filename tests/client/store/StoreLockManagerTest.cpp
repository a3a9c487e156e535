/*
 * Plays the server's side of the store locks and checks what the client then makes of the store
 * table: which entries it still lists, and which of those it marks as not for sale. Locks come
 * either as a whole list in parts or as a change of a single entry. The last test pushes nothing
 * itself but lets the client fetch a long list from the server.
 */
#include "client/store/StoreLockManager.h"

#include "client/app/modules/ModuleManager.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "server/Player.h"
#include "server/subjects/store/StoreLocks.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class StoreLockManagerTest : public PlayedBag {
protected:
    StoreLockManagerTest() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<StoreLockManager>());
    }

    static std::shared_ptr<StoreLockInfoScheme> lock(const char* id, int32_t type) {
        auto made = std::make_shared<StoreLockInfoScheme>();
        made->storeId = id;
        made->lockType = type;
        return made;
    }
    void change(const char* id, int32_t type) {
        NetMsg::StoreLockInfo message;
        message.storeLockInfo = lock(id, type);
        player.there().push(message);
    }
    void list(int32_t state, std::initializer_list<std::shared_ptr<StoreLockInfoScheme>> locks) {
        NetMsg::GetStoreLockList::Result_StoreLock part;
        part.listState = state;
        part.infolist = locks;
        player.there().push(part);
    }
    // Which of the two packs are listed, and which can be bought, after all that the server has said.
    std::string packs() {
        // What was pushed needs a moment to reach the client.
        client.wait(0.3f);
        std::string all;
        for (const StoreData* each :
             StoreLockManager::checkLocked(Data::LoadedTable<StoreTable>().GetAll())) {
            if (each->id.ends_with("Pack"))
                all += each->id + (StoreLockManager::isDisable(each->id) ? "! " : " ");
        }
        return all;
    }
};

TEST_F(StoreLockManagerTest, FollowsTheOperators) {
    EXPECT_EQ(packs(), "StarterPack AdventurerPack ");
    list(0, {lock("StarterPack", 1)});
    // Type 1 takes an entry off the list, type 2 leaves it there with its mark. State 2 adds to
    // what state 0 brought, or the starter pack would be listed again.
    list(2, {lock("AdventurerPack", 2)});
    EXPECT_EQ(packs(), "AdventurerPack! ");
    change("StarterPack", 0);
    change("AdventurerPack", 1);
    EXPECT_EQ(packs(), "StarterPack ");
    // State 0 begins a new list, so an empty one lifts the lock of the adventurer pack.
    list(0, {});
    EXPECT_EQ(packs(), "StarterPack AdventurerPack ");
    change("StarterPack", 0); // a change of what is not in the list stays
    list(1, {lock("StarterPack", 1), lock("AdventurerPack", 1)});
    EXPECT_EQ(packs(), "StarterPack ");
    change("AdventurerPack", 0);
    EXPECT_EQ(packs(), "StarterPack AdventurerPack ");
    // The adventurer pack was in the list when its change came, so that change gives way to this
    // list.
    list(1, {lock("AdventurerPack", 2)});
    EXPECT_EQ(packs(), "StarterPack AdventurerPack! ");
}

TEST_F(StoreLockManagerTest, AsksForTheWholeList) {
    auto& locks = storeLocks.of(game.server).locks.edit();
    // Even numbers are hidden and odd ones disabled. Offer1999 is the last, so waiting for it
    // means waiting for the end of the list.
    for (int32_t i = 0; i < 2000; ++i) locks.push_back(lock(format("Offer{0}", i).c_str(), 1 + i % 2));
    StoreLockManager::Instance->OnBattleStageInit(*Data::FieldTable()->Get("Village"));
    client.until([] { return StoreLockManager::isDisable("Offer1999"); }, 5);
    EXPECT_TRUE(StoreLockManager::isLock("Offer0") && StoreLockManager::isDisable("Offer1999"));
    EXPECT_FALSE(StoreLockManager::isLock("Offer1"));
}

} // namespace
} // namespace game
