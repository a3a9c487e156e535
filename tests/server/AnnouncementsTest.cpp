/*
 * Lets players do great deeds on a test server and counts the SystemMsgNotify messages that reach
 * one reader, who does none of them. Each test starts to listen on the reader's client before the
 * first deed, since only what arrives afterwards is gathered in news. The deeds come from real
 * play or straight from announce, and some time must pass before news is looked at. The first test
 * wants each deed told, the others want many deeds at once to be cut down to a few.
 */
#include "server/subjects/Announcements.h"

#include <gmock/gmock.h>

#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "messages/achievements/Collections.h"
#include "messages/battle/EnterBattle.h"
#include "messages/dungeons/InfTower.h"
#include "messages/system/CharacterMsgs.h"
#include "server/battle/BattleRules.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/BothSides.h"
#include "tests/support/Crowd.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

TEST(Announcements, AllReadOfGreatDeeds) {
    const TestEngine engine;
    TestGame game;
    TestHero reader(game, "Reader", "Crusader"), hero(game, "Hunter", "Crusader", 30);
    const Heard<NetMsg::SystemMsgNotify> news(reader.client);

    hero.travel("OgreDen");
    const uint64_t ogre = hero.nearest("Ogre")->getUid();
    strikeDead(*hero.there().battle->world().findMonster(ogre), *hero.there().unit());
    TestHero::wait(1);

    const CollectionData& weapons = *Data::CollectionTable()->Get(1);
    // Every material gets as many imprints as it asks for, and both copies of the team get just
    // the gold that completing costs, so the request has all it needs.
    for (int32_t i = 0; i < std::ssize(weapons.materials); ++i)
        hero.theirs().addCollectionImprint(weapons.id, i, weapons.materials[i].count);
    for (TeamInfo* const each : bothSides(hero)) each->team.gold = weapons.collectCost;
    NetMsg::CollectionComplete request;
    request.collectionId = weapons.id;
    hero.ask(request);

    hero.ask(NetMsg::InfTower_StartBattle());
    ASSERT_TRUE(TestHero::play([&] { return hero.fieldId == "TowerFloor1"; }, 5));
    hero.ask(NetMsg::EnterBattleState());
    Course& tower = *hero.there().battle->course;
    // This is polled: each round reports the hero ready again and then looks whether the fight is
    // on, so the tower is not ended before it has begun.
    const auto begins = [&] {
        tower.ready(hero.there());
        return tower.isFighting();
    };
    ASSERT_TRUE(TestHero::play(begins, 20));
    tower.end(BattleRules::characterSide);
    TestHero::wait(1);

    std::vector<std::string> types;
    for (const auto& each : news.all) types.emplace_back(each.msg->type());
    // ElementsAre wants these three in the order of the deeds and nothing more, so a message sent
    // twice fails too.
    EXPECT_THAT(types, testing::ElementsAre("FieldBossKilledNotify", "GetCollection", "InfTowerScore"));
}

// Beginners kill each other, with names that say what somebody sells.
TEST(Announcements, CrowdsOfBeginnersDoNotFillAllScreens) {
    const TestEngine engine;
    TestGame game;
    const TestPlayer reader(game, "Reader", "Crusader");
    const Heard<NetMsg::SystemMsgNotify> news(reader.client);
    const Crowd crowd(game, 10);
    // Ten different players announce in the same moment and three messages arrive, so a limit for
    // each sender alone would not be enough.
    for (const Player* const each : crowd.all) announce(*each, std::make_shared<NetMsg::PkNotify>());
    TestHero::wait(0.3f);
    EXPECT_EQ(news.all.size(), 3u);
}

// On a full server somebody always has a great deed to tell.
TEST(Announcements, RunAcrossTheScreensWhileTheyAreNews) {
    const TestEngine engine;
    TestGame game;
    const TestPlayer reader(game, "Reader", "Crusader");
    const Heard<NetMsg::SystemMsgNotify> news(reader.client);
    const Crowd crowd(game, 8);
    for (const Player* const each : crowd.all) each->team->team.level = 10;
    constexpr int32_t minutes = 60;
    for (int32_t i = 0; i < minutes; ++i) {
        for (const Player* const each : crowd.all) announce(*each, std::make_shared<NetMsg::GetItem>());
        TestHero::wait(0.1f);
        skipSeconds(60);
    }
    // Eight players in 60 rounds make 480 announcements. At most 60 * 2 = 120 may be shown, yet
    // more than 60 must be, so the limit may not silence the news either.
    constexpr std::size_t shownInAMinute = 2;
    EXPECT_LE(news.all.size(), minutes * shownInAMinute);
    EXPECT_GT(news.all.size(), minutes);
}

// Two who are no beginners any more kill others as they come.
TEST(Announcements, KilledBeginnersFillNoScreens) {
    const TestEngine engine;
    TestGame game;
    const TestPlayer reader(game, "Reader", "Crusader");
    const Heard<NetMsg::SystemMsgNotify> news(reader.client);
    const Crowd crowd(game, 12);
    for (std::size_t i = 0; i < 2; ++i) crowd.all[i]->team->team.level = 10;
    // The ten victims fall in turn to the two of level 10: number 2 to killer 0, number 3 to
    // killer 1, and so on, five for each. Still only three of the ten kills are told.
    for (std::size_t i = 2; i < crowd.all.size(); ++i)
        strikeDead(*crowd.all[i]->unit(), *crowd.all[i % 2]->unit());
    TestHero::wait(0.3f);
    EXPECT_EQ(news.all.size(), 3u);
}

} // namespace
} // namespace game
