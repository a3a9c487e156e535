/*
 * Checks which contents are open to a character, and whether their opening is news that the player
 * has yet to see. The fixture logs a character in and the tests then change its level directly in
 * the session's record, which the store reads when asked. What is open at login is no news; what
 * opens later is, until it is marked as shown. Tickets and the saved list of shown contents are
 * checked as well.
 */
#include "client/net/stores/ContentsUnlockStore.h"

#include "client/app/modules/ModuleManager.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using enum ContentLockState;

class ContentsUnlockStoreTest : public testing::Test {
protected:
    ContentsUnlockStoreTest() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<ContentsUnlockStore>());
        logIn(7);
    }
    // The id must be in place before OnLogIn, as what was shown is kept for each character.
    void logIn(uint64_t teamId) {
        Session::getTeamInfo()->team.Id = teamId;
        store().OnLogIn(*Session::getTeamInfo());
    }
    static ContentsUnlockStore& store() { return *ContentsUnlockStore::Instance; }

    // Order matters: the members are built from top to bottom, and team refers into the session,
    // so it comes after the data and the client.
    const SampleData data;
    TestClient client;
    TeamTable& team = Session::getTeamInfo()->team;
};

TEST_F(ContentsUnlockStoreTest, WhatOpensWhileThePlayerPlaysIsNews) {
    UnlockParamType reason{};
    EXPECT_EQ(store().getState(ContentType::SkillSlot_02, false, reason), Lock); // from level 3 on
    EXPECT_EQ(reason, UnlockParamType::Level);
    EXPECT_EQ(ContentsUnlockStore::getUnlockValue(ContentType::SkillSlot_02, reason), 3);
    team.level = 3;
    reason = {};
    EXPECT_EQ(store().getState(ContentType::SkillSlot_02, false, reason), FirstTimeUnlock);
    EXPECT_EQ(reason, UnlockParamType::Level) << "the condition that has opened it";
    // Level 3 opens Whisper too, so it is in the list though nobody asked for it.
    EXPECT_EQ(store().getFirstUnlocks(), (std::vector{ContentType::SkillSlot_02, ContentType::Whisper}));
    store().setShown(ContentType::SkillSlot_02);
    EXPECT_EQ(store().getState(ContentType::SkillSlot_02, false), Unlock);

    team.level = 8;
    // Without this login SkillSlot_03 would be news, like SkillSlot_02 above.
    logIn(7); // it opened while the player was away
    EXPECT_EQ(store().getState(ContentType::SkillSlot_03, false), Unlock);
    team.level = 1;
    logIn(8); // another character
    EXPECT_FALSE(store().isAlreadyShown(ContentType::SkillSlot_02));
    logIn(7);
    EXPECT_TRUE(store().isAlreadyShown(ContentType::SkillSlot_02));
}

// "Now open" would stand over an empty tile.
TEST_F(ContentsUnlockStoreTest, WhatOpensHasAName) {
    for (const ContentsUnlockData* const each : Data::LoadedTable<ContentsUnlockTable>().GetAll()) {
        const Text name = LocalStringMgr::getString("contentsunlock", toText(each->id), true);
        EXPECT_FALSE(name.empty()) << toText(each->id);
    }
}

TEST_F(ContentsUnlockStoreTest, TicketsOfTheDayCountWhenAsked) {
    const ContentType training = ContentType::Battle_ExpDungeon;
    team.level = 7; // which opens it
    store().setShown(training);
    EXPECT_TRUE(ContentsUnlockStore::lockedBy(training).absent());
    // Uses up the tickets of the day. getState does not look at them and still says Unlock, while
    // lockedBy does.
    Session::getTeamInfo()->UseSimpleTicket(training, TimeUtil::getGameDay(), 3);
    EXPECT_EQ(store().getState(training, false), Unlock);
    EXPECT_TRUE(ContentsUnlockStore::lockedBy(training).present());
    // Present but None: something stands in the way, yet it is no condition such as a level.
    EXPECT_EQ(ContentsUnlockStore::lockedBy(training), UnlockParamType::None);
    EXPECT_EQ(store().getState(ContentType::Pet, true), Unlock) << "it has no row";
    // Without a character even a content that has no row is locked.
    Session::instance()->teamInfo = nullptr;
    EXPECT_EQ(store().getState(ContentType::Pet, true), Lock);
}

TEST_F(ContentsUnlockStoreTest, ReadsSavedNamesUpToADamagedOne) {
    const std::pair<const char*, const char*> cases[] = {{"Pet;Craft", "Pet;Craft"},
                                                         {"Pet;;Craft", "Pet;Craft"},
                                                         {"Pet;?;Craft", "Pet"},
                                                         {"?;Pet", ""},
                                                         {"", ""}};
    // An empty part is skipped, but an unknown name ends the reading: of "Pet;?;Craft" the Pet
    // before it is kept and the Craft after it is not.
    for (const auto& [saved, read] : cases) {
        UnlockShowSaveData shown;
        shown.deserialize(saved);
        EXPECT_EQ(shown.serialize(), read) << saved;
    }
}

} // namespace
} // namespace game
