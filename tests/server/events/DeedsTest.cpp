// What characters do counts in whatever asks for it.
#include "server/subjects/events/Deeds.h"

#include <regex>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/monsters/MonsterGenerator.h"
#include "battle/world/BattleWorld.h"
#include "core/generic/EnumUtil.h"
#include "core/tools/FileUtil.h"
#include "data/collections/FieldGuideTable.h"
#include "data/events/BattlePassTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "data/quests/QuestTable.h"
#include "messages/achievements/Achievements.h"
#include "messages/events/BattlePass.h"
#include "messages/events/EventNotices.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/pets/Pets.h"
#include "messages/quests/QuestTasks.h"
#include "messages/skills/SkillLevels.h"
#include "records/events/EventDataSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Parties.h"
#include "state/collections/GuideProgress.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

// One hero on a test server, with quests and events built by hand. Most tests give him a quest
// through ask or begin, report deeds straight to the server through tell, fight or winFloor, and
// then look at the quest or the event's row. That way a deed can be tested without playing the
// battle or the trade behind it.
class DeedsTest : public testing::Test {
protected:
    // A quest with that task alone.
    const QuestData& ask(QuestTask task) {
        // The quests are held by pointer, so the references that ask hands out stay valid when the
        // vector grows.
        QuestData& quest = *quests_.emplace_back(std::make_unique<QuestData>());
        // The size is taken after the new quest is in, so the first one gets 90001 and the second
        // 90002. The numbers must differ, because isDone finds a quest by its id.
        quest.id = 90'000 + static_cast<int32_t>(quests_.size());
        quest.category = QuestCategory::Special;
        quest.tasks = {std::move(task)};
        hero.theirs().quest.setQuest(std::make_shared<QuestInfo>(quest));
        return quest;
    }
    // A finished quest leaves the list, so a missing one counts as done. A quest that was never
    // given would look done as well, so it has to come from ask first.
    bool isDone(const QuestData& quest) { return !hero.theirs().quest.findQuest(quest.id); }
    void tell(AchievementTaskType task, std::string target = {}, int32_t count = 1) {
        Deed{task, std::move(target), count}.tell(hero.there());
    }
    void fight(BattleType type, bool wins) {
        FieldData field;
        field.type = type;
        BattleDeeds::fight(hero.there(), field, wins);
    }
    // A floor is reported as a cleared area, unlike the other dungeons here, which count when
    // their fight is won. Several floors can thus be won before the fight ends.
    void winFloor() {
        FieldData tower;
        tower.type = BattleType::InfTowerDungeon;
        BattleDeeds::clearArea(hero.there(), tower);
    }
    // An event for characters that counts these, each by itself. It runs until midnight.
    std::shared_ptr<EventDataInfo> event(std::initializer_list<AchievementTaskType> tasks) {
        const auto event = std::make_shared<EventDataInfo>();
        // Events built here share this id. A test with two of them has to tell them apart by
        // pointer.
        event->eventId = 900'000;
        event->eventType = EventDataType::Achievement;
        event->restrictType = EventRestrictType::Character;
        event->endTime = TimeUtil::getNextGameDayUsec();
        for (const AchievementTaskType task : tasks) {
            const auto unit = event->rewards.edit().emplace_back(std::make_shared<EventRewardItemUnit>());
            // Positions start at 0 and follow the order of the tasks given, so the second task is
            // read with getProgressByPos(1).
            unit->pos = static_cast<int32_t>(event->rewards.size()) - 1;
            unit->achievementTaskType = task;
            unit->accumulate = true;
        }
        // The server's list and the caller share one object. Hours or restrictions that a test
        // sets on the returned event therefore hold for the server too, without adding it again.
        changeable(LiveEvents::all(game.server)).push_back(event);
        return event;
    }
    // A quest of the game. Gives its task then.
    int32_t taskOf(int32_t id) { return hero.theirs().quest.findQuest(id)->taskIdx; }
    void begin(int32_t id) {
        hero.theirs().quest.setQuest(std::make_shared<QuestInfo>(*Data::QuestTable()->Get(id)));
    }

private:
    // Stands ahead of engine, game and hero so that it is destroyed after them. The quest data
    // thus outlives the player whose QuestInfo was made from it.
    std::vector<std::unique_ptr<QuestData>> quests_;

protected:
    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader"};
};

// Who is asked for a wolf has one when he defeats the leader of a pack.
TEST_F(DeedsTest, LeadersCountAsTheirKind) {
    hero.travel("WolfMeadow");
    const auto info = MonsterGenerator::generateAI(0, RaceType("Wolf@Leader"), 3, true);
    const auto leader = hero.there().battle->world().createMonster(info, 0, {}, 0, nullptr);
    const auto missing = [&] { return GuideProgress::lacking(hero.theirs(), FieldGuideType::Hunt, "Wolf"); };
    const int32_t before = missing();
    QuestTask task;
    task.reqValue = 1;
    for (const auto type : {QuestTaskType::HuntMonster, QuestTaskType::HuntMonsterParty}) {
        task.type = type;
        task.raceTypes = {RaceType("Wolf")};
        const QuestData& wolves = ask(task);
        // The boars are the counterpart: the same kill must leave their quest open, or a task
        // would accept any race.
        task.raceTypes = {RaceType("Boar")};
        const QuestData& boars = ask(task);
        BattleDeeds::kill(hero.there(), *leader, true);
        BattleDeeds::killTogether(hero.there(), *leader);
        EXPECT_TRUE(isDone(wolves));
        EXPECT_FALSE(isDone(boars));
    }
    // Two rounds with one kill each make 2. The killTogether beside each kill must not count in
    // the guide a second time, or 4 would be gone.
    EXPECT_EQ(missing(), before - 2);
}

// An event that asks for a task which nobody tells of would stand still for all players.
TEST(Deeds, AreToldOfAllThatEventsMayAskFor) {
    // Notes are cut out because a task named in a comment is told by nobody. Arrays of tasks go as
    // well, up to their first closing brace, since listing a task is not telling of it. What is
    // left is split into words.
    const std::regex notes("//[^\n]*"), lists(R"(AchievementTaskType \w+\[\] = \{[^}]*\})"), word(R"(\w+)");
    std::set<std::string> told;
    for (const char* const folder : {"server", "data/craft"}) { // what is gathered names its tasks itself
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(sampleDataDir().parent_path() / folder)) {
            if (!file.is_regular_file()) continue;
            std::string code = std::regex_replace(FileUtil::readText(file.path()), notes, "");
            code = std::regex_replace(code, lists, "");
            // The words stay in the set across files, so it is enough that a task's name turns up
            // in one of them. The iterator points into code, which must not change during the
            // loop.
            for (std::sregex_iterator at(code.begin(), code.end(), word), end; at != end; ++at)
                told.insert(at->str());
        }
    }
    for (const auto task : EnumUtil<AchievementTaskType>::GetValues())
        EXPECT_TRUE(told.contains(toText(task)) || !Deed::happens(task)) << toText(task);
}

// Players would pay for a pass whose points nobody can earn.
TEST(Deeds, ThatNobodyCanDoAreLoggedWhereAPassCountsThem) {
    const SampleData data;
    changeable(*Data::BattlePassTable()->Get(1)).achievements[0].taskType =
        AchievementTaskType::PetGradeUpCount;
    // Listens before the server is made, so that neither its start nor its chores can log the line
    // unheard. The pass is changed even earlier, for the same reason.
    const LogCapture log;
    GameServer server(0, "");
    Chore::doAll(server);
    EXPECT_THAT(log.lines(), testing::Contains("Battle pass 1 counts PetGradeUpCount, which nobody can do"));
}

TEST_F(DeedsTest, EachKindOfQuestTaskCanBeDone) {
    hero.travel("WolfMeadow");
    const Monster& wolf = *hero.there().battle->world().findMonster(hero.nearest("Wolf")->getUid());
    using enum QuestTaskType;
    using Does = std::function<void()>;
    // The inner function keeps a copy of task, because it runs from the map below, long after this
    // call has returned. A reference to the parameter would dangle by then.
    const auto deed = [this](AchievementTaskType task) { return [=, this] { tell(task, "WornSword_C"); }; };
    const auto fights = [this](BattleType type, bool wins = false) {
        return [=, this] { fight(type, wins); };
    };
    const auto visits = [this] {
        NetMsg::VisitNpc visit;
        // Takes the quest at the end of the list, which is the one that ask has just added. It is
        // looked up when the function runs, not when the map is built.
        visit.questId = hero.theirs().quest.quests.back()->questId;
        hero.ask(visit);
    };
    const auto kills = [&] {
        BattleDeeds::kill(hero.there(), wolf, false);
        BattleDeeds::killTogether(hero.there(), wolf);
    };
    // Maps a kind of task to the deed that has to finish it. Where a win is needed, fights gets
    // true; Arena, GuildBattle and ShowDownSingle get a lost fight, so that taking part must be
    // enough for them.
    const std::map<QuestTaskType, Does> ways{
        {VisitNpc, visits},
        {MoveToPos, visits},
        {Operate, visits},
        {WarpToField, visits},
        {HuntMonster, kills},
        {HuntMonsterItem, kills},
        {HuntMonsterParty, kills},
        {HuntMonsterItemParty, kills},
        {StrengthenItem, deed(AchievementTaskType::ItemStrengthenTry)},
        {GoToDungeon, [this] { BattleDeeds::come(hero.there()); }},
        {ClearArea, [this] { BattleDeeds::clearArea(hero.there(), FieldData()); }},
        {Resource, deed(AchievementTaskType::HarvestResourceAny)},
        {EquipLevelUp, deed(AchievementTaskType::ItemStrengthenCount)},
        {EquipStrengthen, deed(AchievementTaskType::ItemStrengthenCount)},
        {EquipPromote, deed(AchievementTaskType::ItemGradeUpCount)},
        {BuyCostume, deed(AchievementTaskType::CostumeGet)},
        {CollectItem, deed(AchievementTaskType::ItemGet)},
        {CraftItem, deed(AchievementTaskType::CraftAny)},
        {SkillLevelUp, deed(AchievementTaskType::AccumSkillLevel)},
        {JobLevelUp, deed(AchievementTaskType::AccumJobLevel)},
        {ItemIdentify, deed(AchievementTaskType::ItemIdentifyCount)},
        {GeneralDungeon, fights(BattleType::NormalDungeon, true)},
        {ExpDungeon, fights(BattleType::ExpDungeon, true)},
        {InfTowerDungeon, [this] { winFloor(); }},
        {DailyDungeon, fights(BattleType::DailyDungeon, true)},
        {DatingDungeon, fights(BattleType::DatingDungeon, true)},
        {ArenaWin, fights(BattleType::Arena, true)},
        {Arena, fights(BattleType::Arena)},
        {GuildBattleWin, fights(BattleType::GuildPvP, true)},
        {GuildBattle, fights(BattleType::GuildPvP)},
        {ChaosDungeon, fights(BattleType::ChaosDungeon, true)},
        {ShowDownSingle, fights(BattleType::ShowDown_Single)},
        {BossDungeon, fights(BattleType::BossDungeon, true)}};
    // These have requests of their own, which other tests send.
    const std::set<QuestTaskType> asked{None,   Reward,       StartFromNpc,     Dialog,
                                        Follow, ClearDungeon, CharacterLevelUp, RegisterLicense};
    // Walks through the enum itself, so a kind added later stops the test until it gets a way
    // above or is named among those with requests of their own.
    for (const QuestTaskType type : EnumUtil<QuestTaskType>::GetValues()) {
        if (asked.contains(type)) continue;
        SCOPED_TRACE(EnumUtil<QuestTaskType>::ToString(type));
        ASSERT_TRUE(ways.contains(type)) << "nothing counts in it";
        QuestTask task;
        task.type = type;
        task.reqValue = 1;
        // The race is set for all kinds alike, since the hunts need one to match the wolf that
        // kills reports.
        task.raceTypes.edit().push_back(wolf.getInfo()->raceType);
        const QuestData& quest = ask(task);
        // Shows that the quest was really given and is still open. Without this, the check after
        // the deed would also pass for a quest that never got into the list.
        EXPECT_FALSE(isDone(quest));
        ways.at(type)();
        EXPECT_TRUE(isDone(quest));
    }
}

TEST_F(DeedsTest, ATaskMayNameWhatCountsAndHowOften) {
    QuestTask task;
    task.type = QuestTaskType::CollectItem;
    task.resourceId = "WolfPelt";
    task.reqValue = 5;
    const QuestData& quest = ask(task);
    // Nine herbs would be more than enough, but the task names pelts, so they must add nothing.
    // Then 3 pelts give 3, and 7 more pass the 5 that are asked for; the surplus does no harm.
    tell(AchievementTaskType::ItemGet, "HealingHerb", 9);
    tell(AchievementTaskType::ItemGet, "WolfPelt", 3);
    EXPECT_EQ(hero.theirs().quest.findQuest(quest.id)->cur, 3);
    tell(AchievementTaskType::ItemGet, "WolfPelt", 7);
    EXPECT_TRUE(isDone(quest));
}

TEST_F(DeedsTest, QuestsAskForDungeonsToBeWon) {
    constexpr std::pair<int32_t, BattleType> quests[] = {{7, BattleType::ExpDungeon},
                                                         {9, BattleType::NormalDungeon},
                                                         {14, BattleType::DailyDungeon},
                                                         {19, BattleType::BossDungeon},
                                                         {20, BattleType::ChaosDungeon}};
    for (const auto& [id, dungeon] : quests) {
        begin(id);
        // The task is set by hand, so no npc has to be visited. Quest 20 has its dungeon at 0, the
        // others at 1: a win takes quest 7 from 1 to 2 and quest 20 from 0 to 1.
        hero.theirs().quest.findQuest(id)->taskIdx = id == 20 ? 0 : 1; // after the talk
        const int32_t task = taskOf(id);
        fight(dungeon, false);
        EXPECT_EQ(taskOf(id), task) << "quest " << id << " counts a lost one";
        fight(dungeon, true);
        EXPECT_EQ(taskOf(id), task + 1) << "quest " << id;
    }
}

// The second reward counts from the level that the first one has given.
TEST_F(DeedsTest, TwoQuestsThatEndAtOnceBringBothTheirExperience) {
    for (int i = 0; i < 2; ++i) {
        QuestTask task;
        task.type = QuestTaskType::CollectItem;
        task.reqValue = 1;
        // Both quests wait for the same single item, so the one deed below ends them together.
        // Each pays 1000 experience, which makes the 2000.
        changeable(ask(task)).reward = {"GuildRaid"};
    }
    const int64_t before = hero.theirs().team.exp;
    tell(AchievementTaskType::ItemGet, "WolfPelt");
    EXPECT_EQ(hero.theirs().team.exp, before + 2000);
    // hero.team is another copy than the one behind theirs() and learns of the sum a little later,
    // so it is waited for instead of compared at once.
    EXPECT_TRUE(TestPlayer::soon([&] { return hero.team->team.exp == before + 2000; }));
}

// Otherwise the player would wait for another such thing, for the next level or for the next day.
TEST_F(DeedsTest, WhatIsRareCountsBeforeTheTalkAheadOfIt) {
    // The four quests stand at 0, their talk, when the deeds are told. Where the deed is rare the
    // quest goes from 0 to 2 in one step, past the talk and the task behind it. Crafting can be
    // repeated, so quest 11 keeps waiting at its talk.
    for (const int32_t id : {10, 11, 12, 14}) begin(id);
    tell(AchievementTaskType::ItemIdentifyCount, "CopperNecklace");
    tell(AchievementTaskType::CraftAny);
    tell(AchievementTaskType::AccumSkillLevel);
    fight(BattleType::DailyDungeon, true);
    EXPECT_EQ(taskOf(10), 2) << "tells of the necklace";
    EXPECT_EQ(taskOf(11), 0) << "he can craft again";
    EXPECT_EQ(taskOf(12), 2);
    EXPECT_EQ(taskOf(14), 2);
}

TEST_F(DeedsTest, EachFloorOfTheTowerCountsOnce) {
    constexpr int32_t climb = 13;
    const auto talk = [this] {
        // The function accepts whatever task it is shown, so the talk is over without the hero
        // standing at an npc.
        hero.there().progress(QuestTaskType::VisitNpc, [](const auto&, const auto&) { return true; });
    };
    begin(climb);
    talk();
    winFloor();
    // One floor must not be enough. If it counted twice, the quest would have moved on to 2 here
    // already.
    EXPECT_EQ(taskOf(climb), 1);
    winFloor();
    fight(BattleType::InfTowerDungeon, false);
    EXPECT_EQ(taskOf(climb), 2) << "in one battle";

    // The quest is taken away and begun anew, so that it starts at 0 with the new score. The talk
    // alone then has to lead to 2, past the task for the tower, without another floor being won.
    hero.theirs().quest.removeQuest(climb);
    hero.theirs().setInfTowerScore(6);
    begin(climb);
    talk();
    EXPECT_EQ(taskOf(climb), 2) << "none is left for this week";
}

// Whoever spreads his points has too few for another level at times, also on the level of the quest.
TEST_F(DeedsTest, TheStoryWaitsForNoSkillThatNobodyCanLearn) {
    constexpr int32_t learning = 12;
    TestPlayer archer(game, "Archer", "ShadowArrow", learning);
    TeamInfo& team = archer.theirs();
    const auto visit = [&] {
        // Gives the quest afresh, so both visits start from its first task and can be compared: 1
        // means that the skill is still asked for, 2 that it was passed over.
        team.quest.setQuest(std::make_shared<QuestInfo>(*Data::QuestTable()->Get(learning)));
        archer.there().progress(QuestTaskType::VisitNpc, [](const auto&, const auto&) { return true; });
        return team.quest.findQuest(learning)->taskIdx;
    };
    team.resetSkillPoints();
    EXPECT_EQ(visit(), 1) << "he has points";
    for (const auto& [skill, level] : {std::pair{10, 3}, {12, 3}, {15, 4}})
        team.setSkillLevel(skill, static_cast<uint8_t>(level));
    // Makes sure of the case that is wanted: a point is left, but it does not pay for another
    // level. With none left, the test would not show that a remainder is handled too.
    ASSERT_EQ(team.getSkillPoint(), 1);
    EXPECT_EQ(visit(), 2);
}

// There is one lantern a day, and all other costumes take crystals.
TEST_F(DeedsTest, TheLanternOfTodayIsFineEnoughForTheFeast) {
    constexpr int32_t rift = 20, feast = 21;
    const auto taskAfterTheRift = [&] {
        // Puts the rift quest at its task 2, where the reward is next. Taking the reward brings
        // the feast, whose task is returned.
        const QuestInfo atTheEnd(QuestInfo(*Data::QuestTable()->Get(rift)), 2);
        // Replaces the whole list, so a feast left from the call before is gone and its task is
        // decided anew.
        hero.theirs().quest.setQuestList({std::make_shared<QuestInfo>(atTheEnd)});
        hero.there().progress(QuestTaskType::Reward, [](const auto&, const auto&) { return true; });
        return taskOf(feast);
    };
    EXPECT_EQ(taskAfterTheRift(), 0);
    hero.theirs().addPoint({RewardType::Gold, 10'000});
    hero.ask(buyOne("Lanterns"));
    // The lantern bought today already fulfils the first task of the feast, so it begins at 1. A
    // day later it no longer does, and the feast begins at 0 again.
    EXPECT_EQ(taskAfterTheRift(), 1);
    skipDays(1);
    EXPECT_EQ(taskAfterTheRift(), 0) << "the store has another one";
}

TEST_F(DeedsTest, WhatComesByChanceMayFail) {
    const Heard<NetMsg::QuestCollectItemFailedNotify> news(hero.client);
    QuestTask task;
    task.type = QuestTaskType::CollectItem;
    task.reqValue = 1;
    // With a chance of 0 the item can never be found, so the outcome does not depend on luck. The
    // player must be told of the failure, and the quest stays open.
    task.probability = 0;
    const QuestData& quest = ask(task);
    tell(AchievementTaskType::ItemGet, "WolfPelt");
    TestHero::wait(0.2f);
    ASSERT_EQ(news.all.size(), 1u);
    EXPECT_EQ(news.all[0].questId, quest.id);
    EXPECT_FALSE(isDone(quest));
}

TEST_F(DeedsTest, AStrongerSwordCountsWhereItWasMade) {
    TeamInfo& team = hero.theirs();
    QuestTask task;
    task.type = QuestTaskType::EquipStrengthen;
    task.reqValue = 1;
    const QuestData& quest = ask(task);
    // The sword, the whetstones and the gold are what the request needs. Here the deed is not told
    // by the test: the server has to report it itself while it handles the request for item 700.
    team.inventory.addItem(makeItem("WornSword_C", 700));
    team.inventory.addMaterial(itemNumber("FineWhetstone"), 5);
    team.addPoint({RewardType::Gold, 10'000});
    NetMsg::StrengthenItem request;
    request.itemId = 700;
    request.stone = itemType("FineWhetstone");
    hero.ask(request);
    EXPECT_TRUE(isDone(quest));
}

// Nobody at the highest level can reach another one.
TEST_F(DeedsTest, ALevelThatHeHasCountsInNewEvents) {
    const auto event = this->event({AchievementTaskType::MonsterLevel});
    const auto& pass = *Data::LoadedTable<BattlePassTable>().Get(1);
    changeable(pass).achievements[0].taskType = AchievementTaskType::MonsterLevel;
    // Written straight into the team, so no deed tells of a new level. The 20 in the event can
    // come only from refresh reading the level that he has.
    hero.theirs().team.level = 20;

    LiveEvents::refresh(hero.there());
    EXPECT_EQ(LiveEvents::findRow(hero.there(), *event)->getProgressByPos(0), 20);
    NetMsg::BattlePass_Open open;
    // The request wants the id of the running event, not the row of the table, so it is looked up
    // among the live events by its type.
    for (const auto& each : LiveEvents::all(game.server)) {
        if (each->eventType == EventDataType::BattlePass) open.eventId = each->eventId;
    }
    // Has to listen before the request goes out, as the notice may come at once. Opening the pass
    // must report the level in one notice, without a level being gained.
    const Heard<NetMsg::EventAchievementChangeNotify> news(hero.client);
    NetMsgExtension::Request(open, hero.client);
    TestHero::wait(0.2f);
    ASSERT_EQ(news.all.size(), 1u);
    EXPECT_EQ(news.all[0].eventList[0]->getProgressByPos(0), 20);
}

// No level makes them stronger, so this is what their food is for.
TEST_F(DeedsTest, PetsAndMountsThatHaveGrownAreFeats) {
    TeamInfo& theirs = hero.theirs();
    theirs.addPet(std::make_shared<PetSchema>(21, 0, "Owl"));
    theirs.inventory.addMaterial(itemNumber("PetCookie"), 40);
    NetMsg::LevelUpPet meal;
    meal.petId = 21;
    meal.materials = {std::make_shared<MaterialSchema>(0, itemNumber("PetCookie"), 40)};
    hero.ask(meal);
    NetMsg::ReceiveAchievementReward feat;
    feat.achievementId = 10;
    // Feeding 40 cookies has to bring the pet far enough for the feat. A reward with topazes shows
    // that the server had counted it.
    EXPECT_GT(hero.ask(feat).reward->points->Get(RewardType::Topaz), 0);

    theirs.addVehicle(std::make_shared<VehicleSchema>(31, 0, "Pony"));
    theirs.findVehicle(31)->level = 10; // before there was a feat for it
    // The level above was set without any deed, so the feat can be known only if the mounts are
    // looked through when the character is chosen again. An empty answer from refused means that
    // the reward was granted.
    hero.select(theirs.Id());
    feat.achievementId = 11;
    EXPECT_EQ(hero.refused(feat), "");
}

TEST_F(DeedsTest, OnlyItsHoursCountInAnEvent) {
    // An event made by the fixture ends with the game day. Starting at 1 leaves the later hours of
    // the test within that same day.
    skipToHour(1);
    const auto event = this->event({AchievementTaskType::CraftAny, AchievementTaskType::MonsterLevel,
                                    AchievementTaskType::SpecialQuest});
    event->useActiveTime = true;
    event->activeTimeStartHour = 18;
    event->activeTimeEndHour = 22;
    const auto row = LiveEvents::rowOf(hero.there(), *event);
    int32_t level = 1;
    // At 12 the event is closed and the craft is lost, at 18 it counts, and at 22 nothing is
    // added: the end hour no longer belongs to the event.
    for (const auto& [hour, crafted] : {std::pair(12, 0), {18, 1}, {22, 1}}) {
        skipToHour(hour);
        tell(AchievementTaskType::CraftAny);
        EXPECT_EQ(row->getProgressByPos(0), crafted) << hour;
        // The level goes 2, 3, 4 over the three hours and must show each time. It is something the
        // hero has, not something he does, so closed hours do not hold it back.
        hero.theirs().team.level = ++level;
        LiveEvents::refresh(hero.there());
        EXPECT_EQ(row->getProgressByPos(1), level) << "he has it at any hour";
        const Heard<NetMsg::SpecialInfoList> news(hero.client);
        TestHero::wait(0.2f);
        ASSERT_FALSE(news.all.empty()) << hour;
        // The count is compared with a truth value, so the event has to be in the last list
        // exactly once at 18 and not at all at 12 and 22.
        EXPECT_EQ(
            std::ranges::count(*news.all.back().specialInfolist, event->eventId, &EventDataInfo::eventId),
            hour == 18);
    }
}

// Two event files may open the same recipe, each with its own hours.
TEST_F(DeedsTest, ARecipeMayBeOpenTwiceADay) {
    skipToHour(1);
    std::shared_ptr<EventDataInfo> events[2];
    for (const int32_t hour : {8, 18}) {
        // The division picks the event: 8 and 12 give 0, 18 gives 1. The first is open from 8 to
        // 10 and the second from 18 to 20, so at 12 neither is, and the first is still expected.
        const auto event = events[hour / 18] = this->event({AchievementTaskType::SpecialCraft});
        event->rewards->front()->condition = 700'000;
        event->useActiveTime = true;
        event->activeTimeStartHour = hour;
        event->activeTimeEndHour = hour + 2;
    }
    for (const int32_t hour : {8, 12, 18}) { // what is done between them belongs to the first
        skipToHour(hour);
        // Compares the pointers, since both events carry the same id and the same recipe.
        EXPECT_EQ(LiveEvents::findOpening(hero.there(), AchievementTaskType::SpecialCraft, 700'000),
                  events[hour / 18]);
    }
}

TEST_F(DeedsTest, WhoComesIsThereForEventsToo) {
    const auto event = this->event({AchievementTaskType::Attendance, AchievementTaskType::PlayTimeTotal});
    const TestPlayer guest(game, "Guest", "Crusader");
    const auto row = LiveEvents::findRow(guest.there(), *event);
    ASSERT_TRUE(row);
    EXPECT_EQ(row->getProgressByPos(0), 1);
    // 120 seconds give a progress of 2, so the play time is counted in minutes. The frames
    // afterwards let the server notice the time that has passed.
    skipSeconds(120);
    TestEngine::frames(2);
    EXPECT_EQ(row->getProgressByPos(1), 2);
}

// Players who have come in the morning are present, too.
TEST_F(DeedsTest, WhoIsThereInItsHoursAttendsAnEvent) {
    skipToHour(1);
    const auto event = this->event({AchievementTaskType::Attendance});
    event->useActiveTime = true;
    event->activeTimeStartHour = 18;
    event->activeTimeEndHour = 22;
    TestPlayer guest(game, "Guest", "Crusader");
    // Both rows are fetched while the two players are in. The first belongs to the hero, who
    // stays, the last to the guest, who leaves and returns at 19.
    const auto rows = {LiveEvents::rowOf(hero.there(), *event), LiveEvents::rowOf(guest.there(), *event)};
    guest.there().leaveCharacter();
    for (const int32_t hour : {12, 18, 19}) {
        skipToHour(hour);
        TestEngine::frames(2);
        if (hour == 19) guest.select(guest.team->Id());
        // The hero does nothing at all: 0 at 12, then 1 at 18 because he is there when the event
        // opens, and still 1 at 19, since a day counts once.
        EXPECT_EQ((*rows.begin())->getProgressByPos(0), hour < 18 ? 0 : 1) << hour;
    }
    EXPECT_EQ((*(rows.end() - 1))->getProgressByPos(0), 1);
}

TEST_F(DeedsTest, APassCountsEachDayOfAttendance) {
    auto& task = changeable(*Data::LoadedTable<BattlePassTable>().Get(1)).achievements[0];
    task.taskType = AchievementTaskType::Attendance;
    // A target left from the old task could keep attendance from matching, so it is emptied along
    // with the change.
    task.taskTarget = {};
    TestPlayer guest(game, "Guest", "Crusader");
    guest.there().leaveCharacter();
    skipDays(1);
    // Coming in for the first time has counted one day. Choosing the character again after the
    // skipped day is the second, which makes 2.
    guest.select(guest.team->Id());
    const auto& events = LiveEvents::all(game.server);
    const auto pass = std::ranges::find(events, EventDataType::BattlePass, &EventDataInfo::eventType);
    ASSERT_NE(pass, events.end());
    EXPECT_EQ(LiveEvents::findRow(guest.there(), **pass)->getProgressByPos(0), 2);
}

// Else players would make new characters for the event.
TEST_F(DeedsTest, AnAccountIsThereOnceADayWithAllItsCharacters) {
    const auto event = this->event({AchievementTaskType::Attendance});
    event->restrictType = EventRestrictType::User;
    TestPlayer guest(game, "Guest", "Crusader");
    auto& characters = guest.there().account->teams;
    characters.push_back(createCharacter("Young", RaceType("Crusader"), 1));
    // The second character comes in on the same day. As the event is for the account, its row has
    // to stay at 1; counted by character it would not be held back.
    guest.select(characters.back()->Id());
    EXPECT_EQ(LiveEvents::findRow(guest.there(), *event)->getProgressByPos(0), 1);
}

// The quest is news before the reply, which has the gold that he is left with.
TEST_F(DeedsTest, WhatAQuestPaysForASkillIsInItsReply) {
    QuestTask learn;
    learn.type = QuestTaskType::SkillLevelUp;
    learn.reqValue = 1;
    changeable(ask(learn)).reward = {"Quest_Welcome"};
    // Level and gold are set so that he can learn the skill and pay for it; a refused request
    // would not finish the quest.
    hero.theirs().team.level = 5;
    hero.theirs().team.gold = 1000;
    NetMsg::LevelUpSkill request;
    request.skillType = 10;
    // The gold of the team is handed over by reference and read when the two are compared, so it
    // is the sum after the request, with the price taken and the reward added.
    EXPECT_EQ(hero.ask(request).gold, hero.theirs().team.gold);
}

TEST(Achievements, ThatNobodyCanHaveAreErrors) {
    const TestEngine engine;
    TestGame game;
    auto& row = changeable(*Data::AchievementTable()->Get(2));
    // Changed when the game is already built but before a player comes, so the error has to be
    // logged as he enters or in the frames after it.
    row.taskType = AchievementTaskType::DateMatchingRate;
    const LogCapture log;
    const TestPlayer player(game, "Ann", "Crusader");
    TestEngine::frames(2);
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("Achievement 2 counts DateMatchingRate")));
}

} // namespace
} // namespace game
