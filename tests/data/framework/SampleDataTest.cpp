/*
 * Loads the sample tables through SampleData and tests three things: that their rows fit together,
 * that nameTableFaults finds wrong rows and spares right ones, and that the game they describe can
 * be played and gets no worse with higher levels. Tests of faults change loaded rows in place
 * through changeable, run nameTableFaults and compare the lines that LogCapture caught. Where the
 * capture begins decides whether lines from loading are among them. The rows are reached through
 * the static lookups of Data, so each test makes a SampleData before it asks for any.
 */
#include "tests/support/SampleData.h"

#include <map>
#include <set>

#include <gmock/gmock.h>

#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/abilities/AbilityDefinitionByRaceTypeTable.h"
#include "data/abilities/MasteryTable.h"
#include "data/characters/ChrTable.h"
#include "data/characters/ClassChangeItemTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/characters/presets/MonsterInitialEquipTable.h"
#include "data/collections/CrestTable.h"
#include "data/craft/CraftGradeProbJobTable.h"
#include "data/craft/CraftTable.h"
#include "data/craft/ItemCombineTable.h"
#include "data/craft/ResourceTable.h"
#include "data/events/BattlePassTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/framework/IDataTable.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/items/sets/ItemSetBuffTable.h"
#include "data/loading/ILoader.h"
#include "data/loading/PackLoading.h"
#include "data/loading/TableFaults.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/SettingsTable.h"
#include "data/parameters/TeamParameter.h"
#include "data/pets/PetAbilityTable.h"
#include "data/pets/PetTable.h"
#include "data/presentation/SceneTransitionTable.h"
#include "data/quests/AchievementTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestFaults.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "data/texts/LanguageTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

// What every table has to stand with its sample rows.
void expectSound(const Data::ILoader& loader) {
    // Dereferenced at once, so the table has to be loaded before this is called.
    const ITableBase& table = *Data::GetTable(loader.tableType());
    // A table that is no IDataTable has no list of rows to count; for it the cast gives null and
    // the check for sample rows is passed over.
    const auto* const rows = dynamic_cast<const IDataTable*>(&table);
    EXPECT_TRUE(!rows || !rows->GetAll().empty()) << loader.name() << " has no sample rows";
    EXPECT_TRUE(table.CheckTableError()) << loader.name();
    const std::vector<uint8_t> bytes = loader.saveBinary(table);
    // Comparing bytes works for any table without knowing its rows: what was written, read and
    // written again must be the same.
    EXPECT_EQ(loader.saveBinary(*loader.loadBinary(bytes)), bytes) << loader.name();
}

TEST(SampleData, LoadsWithoutAnErrorAndNamesOnlyWhatIsThere) {
    // Begins before the tables are loaded, so that warnings from loading count as well as those
    // from the checks in the loop below.
    const LogCapture log(Logger::levelWarning);
    const SampleData data;
    for (const auto& loader : Data::loaders) expectSound(*loader);
    EXPECT_THAT(log.lines(), IsEmpty());
    EXPECT_TRUE(Data::isLoaded());
    EXPECT_EQ(Data::preLoaders.at(0)->name(), "LanguageTable");
    EXPECT_EQ(Data::TeamTable(), Data::GetTable<TeamParameter>());

    for (const LanguageType language : NationUtil::SupportedNations) {
        // The text has an English and a Korean part. Any supported language other than Korean has
        // to fall back on the English one.
        const std::string part = language == LanguageType::Korean ? "Yo" : "Hi"; // and no tags
        EXPECT_EQ(LanguageTable::ParseLocalizedString("<en>Hi<ko>Yo", language), part);
    }
    for (const ChrData* race : Data::ChrTable()->GetAll()) EXPECT_EQ(race->model().id, race->GetModelId());
    for (const PetData* pet : Data::PetTable()->GetAll()) EXPECT_NE(Data::GetChrData(pet->raceType), nullptr);
    for (const ItemData* item : Data::ItemTable()->GetAll()) {
        EXPECT_TRUE(item->rewardId.absent() || Data::RewardTable()->Get(item->rewardId));
    }
    for (const QuestData* quest : Data::QuestTable()->GetAll()) {
        // Equal sizes mean that no name in the quest's reward got lost on the way to the list.
        EXPECT_EQ(RewardTable::BuildRewardList(quest->reward).size(), quest->reward.size()) << quest->id;
        EXPECT_NE(Data::QuestChapterTable()->Get(quest->chapter), nullptr) << quest->id;
    }
    for (const AchievementData* row : Data::AchievementTable()->GetAll()) {
        for (const AchievementStepData& step : row->stepDatas) {
            EXPECT_NE(Data::RewardTable()->Get(step.rewardId), nullptr) << step.rewardId;
        }
    }
    for (const ItemCombineData* recipe : Data::ItemCombineTable()->GetAll()) {
        EXPECT_NE(Data::RewardTable()->Get(recipe->rewardId), nullptr) << recipe->id;
    }
    for (const BattlePassData* pass : Data::BattlePassTable()->GetAll()) {
        EXPECT_NE(Data::StoreTable()->Get(pass->premiumStoreId), nullptr) << pass->id;
    }
    // Looks at the lower of both prices, so neither may be negative. A price of -1 takes an offer
    // off sale, and no sample offer is meant to be.
    for (const StoreData* offer : Data::StoreTable()->GetAll())
        EXPECT_GE(std::min(offer->priceInfo.price, offer->priceInfo2.price), 0) << offer->id;
    // An offer that is paid for in cash also needs an entry in the market's table, where isIap
    // looks for it.
    for (const StoreData* offer : Data::StoreTable()->findByPaymentType(RewardType::Cash)) {
        EXPECT_TRUE(Data::LoadedTable<StoreTable_Market>().isIap(offer->id)) << offer->id;
    }
    const auto& learned = Data::LoadedTable<SkillLevelValueTable>();
    for (const SkillTreeData* node : Data::SkillTreeTable()->GetAll()) {
        EXPECT_NE(Data::SkillTable()->Get(node->GetId()), nullptr) << node->GetId();
        // A node whose highest level is 0 would stand in the tree with nothing to learn.
        EXPECT_GT(learned.getMaxLevel(node->raceType, node->skillType), 0) << node->GetId() << " to learn";
    }
    for (const RaceType& hero : Data::ChrTable()->heroDatas) {
        EXPECT_NE(Data::MonsterInitialEquipTable()->getItems(hero), nullptr) << hero.rtype();
        const SkillData* const plain = Data::SkillTable()->GetSkill(hero, 0);
        EXPECT_TRUE(plain && !plain->skillicon.isEmpty()) << hero.rtype();
    }
}

// Whoever writes a game of his own misspells a name.
TEST(SampleData, SaysWhatItNamesAndNobodyHas) {
    const SampleData data;
    // Begins after loading and takes errors only, so what it holds comes from nameTableFaults.
    const LogCapture log(Logger::levelError);
    auto& quest = changeable(*Data::QuestTable()->Get(101));
    quest.chapter = 0; // it is in none
    // With no line from this run, the ones compared below must come from the changes that follow.
    nameTableFaults();
    EXPECT_THAT(log.lines(), IsEmpty());
    changeable(**Data::LoadedTable<SpawnInfoTable>().GetAll().begin()).rewardIds = {"Drop_Wulf"};
    quest.reward = std::vector<std::string>{"Quest_Dai"};
    quest.tasks[0].raceTypes = std::vector{RaceType("Wulf")};
    // Gives a pointer to a const row, which changeable then opens for the misspelt race.
    const auto* const farmer = Data::FieldTable()->Get("Village")->findNpc("Village.Farmer");
    changeable(*farmer).race = RaceType("Farmr");
    nameTableFaults();
    // The order counts here: first the spawn's reward, then the quest's reward and race, then the
    // field's NPC.
    EXPECT_THAT(log.lines(),
                ElementsAre(HasSubstr("Drop_Wulf"), EndsWith("Quest 101: no reward Quest_Dai"),
                            EndsWith("Quest 101: no race Wulf"), EndsWith("Village.Farmer: no race Farmr")));
}

// By a misspelt name a monster has no body or stands still, a skill hurts nobody, and players begin nowhere.
TEST(SampleData, SaysWhatMonstersSkillsAndFieldsNameAndNobodyHas) {
    const SampleData data;
    const LogCapture log(Logger::levelError);
    // The same wrong name is put into two tables and must be reported for each of them.
    changeable(Data::LoadedTable<TeamParameter>()).initialFieldId = "Vilage";
    changeable(Data::LoadedTable<TeamParameter>()).hpPotionType = ItemType{};
    changeable(Data::LoadedTable<GameParameters>()).townIds = {"Vilage"};
    // Unlike the 0 in the test before, 99 is taken for a chapter that should exist.
    changeable(*Data::QuestTable()->Get(1)).chapter = 99;
    // A race can use the sequences of another one by seqId and its skills by skillId, so both have
    // to name something that is there.
    changeable(*Data::ChrTable()->Get(RaceType("Farmer"))).seqId = RaceType("Framer");
    changeable(*Data::ChrTable()->Get(RaceType("Trapper"))).skillId = RaceType("Traper");
    changeable(*Data::SkillTable()->Get("Crusader.10")).seq = "shieldbush";
    // The row stays under its old key Ogre.0, but the report builds its name from the changed race
    // and says Orge.0.
    changeable(*Data::SkillTable()->Get("Ogre.0")).raceType = RaceType("Orge");
    // This is not reported as an unknown race. Skills are found by the skillId of a race, and none
    // has this one.
    changeable(*Data::SkillTable()->Get("Ogre.1")).raceType = RaceType("Ogre@Leader");
    changeable(*Data::SkillTable()->Get("GoblinShaman.2")).oper0->summonOp.edit().raceTypes.edit() = {
        RaceType("Wulf")};
    changeable(*Data::SkillTable()->Get("DarkWizard.0")).projectile->projectileName = "FireBlot";
    // The arg of this NPC names a field, and the report has to name the NPC as well as the field
    // it stands in.
    changeable(*Data::FieldTable()->Get("OgreDen")).npcs[0]->arg = "GoblinCmp";
    nameTableFaults();
    // Any order will do, but no further line may come, so each change must cause just the one
    // report listed for it.
    EXPECT_THAT(
        log.lines(),
        UnorderedElementsAre(
            EndsWith("hpPotionType is no item"), EndsWith("[TeamParameter] no field Vilage"),
            EndsWith("[GameParameters] no field Vilage"), EndsWith("Quest 1: no chapter 99"),
            EndsWith("Farmer: no sequences Framer"), EndsWith("Trapper: no skills Traper"),
            EndsWith("no sequence shieldbush for the skill Crusader.10"), EndsWith("Orge.0: no race Orge"),
            EndsWith("Ogre@Leader.1: no race has the skillId Ogre@Leader"),
            EndsWith("GoblinShaman.2: no race Wulf"), EndsWith("DarkWizard.0: no projectile FireBlot"),
            EndsWith("OgreDen.GoblinCamp: no field GoblinCmp")));
}

// An empty cell would give things away.
TEST(SampleData, WarnsOfWhatMayBeMeant) {
    const SampleData data;
    const LogCapture log(Logger::levelWarning);
    nameTableFaults();
    EXPECT_THAT(log.lines(), IsEmpty());
    StoreData& offer = changeable(*Data::StoreTable()->Get("HealingPotions"));
    offer.priceInfo.price = 0;
    // Parse takes this text without an exception; it is nameTableFaults that tells of it later.
    offer.periodEnd = PeriodDateTime::Parse("Friday;half past nine", true);
    changeable(*Data::LoadedTable<CraftTable>().Get(itemType("HerbTea"))).materials[0].count = 0;
    // An item type for which ItemModelTable has no row.
    changeable(*Data::ItemTable()->Get(itemType("HerbTea"))).modelId = ItemType{4999};
    // A farmer without skills brought no warning in the run above. Once it drops something, it
    // counts as a monster to fight, and the lack of skills is reported.
    for (const auto* const unit : Data::LoadedTable<SpawnInfoTable>().GetAll()) {
        if (unit->race == RaceType("Farmer")) changeable(*unit).rewardIds = {"Drop_Wolf"};
    }
    changeable(*Data::SkillTreeTable()->Get("Crusader.13")).reqSkills = {0, 99}; // 0 is none
    changeable(*Data::LoadedTable<SkillLevelValueTable>().Get("Crusader.16")).settersByLevel.clear();
    // This one change brings two warnings, as the state lacks both its row in MonsterStateTable
    // and its image in ImgTable.
    changeable(*Data::SkillTable()->Get("Ogre.1")).oper0->abnormalStateOp.edit().abnormalStateType2 =
        MonsterStateType::Charm;
    changeable(*Data::SkillTable()->GetSkillByLevel(RaceType("Ogre"), 3, 1)).cooltime = 0;
    // The quest ends at level 30 already, so this leaves a single level at which it can be had.
    changeable(*Data::QuestTable()->Get(102)).levelMin = 30; // to 30
    // With the next line this makes the order 5, 7, 6. It can still be played to its end, so the
    // numbers running backwards are worth a warning but are no error, unlike a quest that waits
    // for itself.
    changeable(*Data::QuestTable()->Get(6)).preQuest = 7;
    changeable(*Data::QuestTable()->Get(7)).preQuest = 5;
    const FieldData* const gate = Data::FieldTable()->Get("StoneGate");
    // GoblinTower already has Friday, and of two such dungeons on one day this one would never
    // open.
    changeable(dynamic_cast<const BossDungeonData&>(*gate)).dayOfWeek = DayOfWeek::Friday;
    nameTableFaults();
    EXPECT_THAT(
        log.lines(),
        ElementsAre(
            EndsWith("StoneGate never opens, as GoblinTower has the same day"),
            EndsWith("Quest 102 is only for levels from 30 to 30"), HasSubstr("Quest 6 follows quest 7"),
            HasSubstr("HealingPotions: it has no price"), HasSubstr("HealingPotions: its period is like"),
            EndsWith("HerbTea takes no HealingHerb"), HasSubstr("HerbTea has no row in ItemModelTable"),
            HasSubstr("Ogre.1: MonsterStateTable has no Charm"),
            HasSubstr("Ogre.1: ImgTable has no abnormalStateOp_Charm"), HasSubstr("Ogre.3 has no cooltime"),
            HasSubstr("Crusader.13 needs 99"), HasSubstr("Crusader.16 has no levels"),
            HasSubstr("Farmer: its race has no rows in SkillTable")));
    changeable(*Data::GetChrData(RaceType("Farmer"))).skillId = RaceType("None"); // which is meant
    // A new capture, as the first still holds the warning about the farmer from the run before.
    const LogCapture then(Logger::levelWarning);
    nameTableFaults();
    EXPECT_THAT(then.lines(), Not(Contains(HasSubstr("Farmer"))));
}

// Else a table from elsewhere would leave the log no room for anything else.
TEST(SampleData, WarnsOfAFewRowsOfATable) {
    const SampleData data;
    // Spoils each row of the table, so without a limit there would be a warning for each of them.
    for (const auto* const each : Data::LoadedTable<SpawnInfoTable>().GetAll()) changeable(*each).level = 0;
    const LogCapture log(Logger::levelWarning);
    nameTableFaults();
    // Ten warnings and a last line that stands for the rest.
    EXPECT_EQ(log.lines().size(), 11u);
    EXPECT_THAT(log.lines().back(), HasSubstr("[SpawnInfoTable] and so in"));
}

// No server would start with them.
TEST(SampleData, TakesTablesThatDoWhatTheySay) {
    const SampleData data;
    // Takes errors only: a warning about these rows would not matter here.
    const LogCapture log(Logger::levelError);
    // As each variant has those of its race, here none.
    changeable(*Data::ChrTable()->Get(RaceType("Trapper"))).skillId = RaceType("Farmer");
    changeable(*Data::ChrTable()->Get(RaceType("Elder"))).skillId = RaceType("None");
    changeable(*Data::QuestTable()->Get(7)).tasks[0].reqValue = 9999999; // the story is not yet to go on
    // Quest 7 cannot be ended now, but the quest after it is out of use, so nobody waits in vain.
    // With quest 8 in use the same count is an error, as the next test shows.
    changeable(*Data::QuestTable()->Get(8)).category = QuestCategory::NotUse;
    auto& potion = changeable(*Data::GetItemData(itemType("HealingPotion")));
    potion.itemSkill = 99;
    // A disabled item may name a skill that does not exist. The same 99 on an item in use is an
    // error in SaysWhatPlayersWouldGetNothingBy.
    potion.disabled = true;
    auto& welcome = changeable(*Data::RewardTable()->Get("Quest_Welcome")).items[0];
    welcome.min = 1; // which comes, though the other cell is empty
    // A 0 here is taken for an empty cell and not for a limit, so it is not less than min. A min
    // of 9 with a real max of 5 is an error.
    welcome.max = 0;
    // A chance of 0 that is written down is a decision, whereas lacksChance marks a cell without
    // one, which is an error for this same reward in another test.
    changeable(*Data::RewardTable()->Get("Quest_Wolves")).items[0].prob = 0; // switched off
    changeable(*Data::RewardTable()->Get("Resource_Shoal")).items[0].lacksChance = true;
    auto& box = changeable(*Data::RewardTable()->Get("Box_Companion"));
    box.pickType = RewardPickType::EachProbMin1;
    box.items[0].lacksChance = true;             // it comes when nothing else does
    box.items.emplace_back().lacksChance = true; // "None" fills up the line
    nameTableFaults();
    EXPECT_THAT(log.lines(), IsEmpty());
}

// The first two keep all players out, the others bring them too little or too much.
TEST(SampleData, SaysWithoutWhatNobodyCanPlay) {
    const SampleData data;
    const LogCapture log(Logger::levelError);
    changeable(Data::LoadedTable<GameParameters>()).monsterExpTableId = "monsterV3";
    changeable(*Data::ContentsUnlockTable()->Get(ContentType::Warehouse)).param.edit()[0].val = "five";
    // After the slash there has to be a number, as in starter/1.
    changeable(*Data::StoreTable()->Get("FirstWeek")).rewardId1 = "starter/one";
    // Without a quest before it, quest 4 would be a second beginning of the story beside quest 1.
    changeable(*Data::QuestTable()->Get(4)).preQuest = 0;
    // Nobody reaches this count, so quest 7 stays open and quest 8, which follows it, never comes.
    changeable(*Data::QuestTable()->Get(7)).tasks[0].reqValue = 9999999;
    // The shortest possible ring, a quest that comes before itself.
    changeable(*Data::QuestTable()->Get(101)).preQuest = 101;
    // The row itself stays, so the curve is found but has no level in it.
    changeable(*Data::LoadedTable<LevelTable>().Get("guild")).expLines.clear();
    changeable(*Data::ChrTable()->Get(RaceType("Crusader"))).classType = BaseAbilityClassType::Gunner;
    // A negative count is reported, while the negative price in the next line is not, as it has a
    // meaning of its own.
    changeable(*Data::StoreTable()->Get("HerbTeas")).count1 = -150;
    changeable(*Data::StoreTable()->Get("HealingPotions")).priceInfo.price = -1; // not for sale now
    changeable(*Data::LoadedTable<CraftTable>().Get(itemType("WornSword_C"))).materials[0].count = -2;
    nameTableFaults();
    EXPECT_THAT(
        log.lines(),
        UnorderedElementsAre(
            EndsWith("no curve monsterV3"), EndsWith("Warehouse: Level needs a number, not \"five\""),
            EndsWith("FirstWeek: an event is like starter/1"), EndsWith("Quest 101: it waits for itself"),
            EndsWith("no levels in guild"), EndsWith("Quest 4: the story begins with quest 1"),
            EndsWith("Quest 7: nobody ends it, so quest 8 never comes"),
            EndsWith("Crusader: no abilities for Gunner"), EndsWith("HerbTeas: a count is below 0"),
            EndsWith("WornSword_C: a price or count is below 0")));
}

// He has his own store and his own rewards, and what goes by the old names does nothing.
TEST(SampleData, SaysWhatPlayersWouldGetNothingBy) {
    const SampleData data;
    const LogCapture log(Logger::levelError);
    auto& rules = changeable(Data::LoadedTable<GameParameters>());
    rules.expandInventoryParameters.expandStoreId = "BagPlcs";
    rules.petCombineInfos[0].failRewardId = "Combine_Faild";
    changeable(**Data::AchievementTable()->GetAll().begin()).stepDatas[0].rewardId = "Feat_Wolfs";
    changeable(**Data::ItemCombineTable()->GetAll().begin()).rewardId = "Combine_Stoens";
    changeable(*Data::LoadedTable<ResourceTable>().Get("Shoal")).reward = "Resource_Shaol";
    // Takes over only the start that ParsePeriod makes of a time with a dot in it. The check has
    // to recognise it as no time of day.
    changeable(*Data::LoadedTable<FieldInfoTable>().Get("OgreDen")).periods[0]->startSec =
        TimeUtil::ParsePeriod(DayOfWeek::Sunday, "19.00", "2200").startSec;
    changeable(**Data::LoadedTable<StoreTable_Market>().GetAll().begin()).storeid = "StarterPak";
    // The row is still kept under Crusader, and the report goes by the race that it now holds.
    changeable(*Data::MonsterInitialEquipTable()->Get(RaceType("Crusader"))).raceType = RaceType("Crusadr");
    changeable(*Data::RewardTable()->Get("Quest_Wolves")).items[0].lacksChance = true;
    changeable(*Data::RewardTable()->Get("Quest_Welcome")).items[0].min = 9; // of 5
    // The item is in use here, so the missing skill is an error.
    changeable(*Data::GetItemData(itemType("HealingPotion"))).itemSkill = 99;
    // An item type that names nothing makes the row useless. Such rows share one line for the
    // table, which is why that line is matched by two parts.
    changeable(*Data::RewardTable()->Get("Drop_Boar")).items[0].itemType = ItemType{};
    // The entry does exist in the store, so this is not about a missing name but about a battle
    // pass offered in the wrong place.
    changeable(**Data::LoadedTable<SpecialOfferPopupTable>().GetAll().begin()).storeId =
        (*Data::BattlePassTable()->GetAll().begin())->premiumStoreId;
    nameTableFaults();
    EXPECT_THAT(log.lines(),
                UnorderedElementsAre(
                    EndsWith("the store has no BagPlcs"), EndsWith("no reward Combine_Faild"),
                    EndsWith("no reward Feat_Wolfs"), EndsWith("no reward Combine_Stoens"),
                    HasSubstr("[RewardTable] Quest_Wolves: no chance for "),
                    HasSubstr("[RewardTable] Quest_Welcome: at most less than at least in "),
                    EndsWith("[ItemTable] HealingPotion: no item skill 99"),
                    EndsWith("[ResourceTable] Shoal: no reward Resource_Shaol"),
                    EndsWith("[FieldInfoTable] OgreDen: a time of day is like 0930"),
                    EndsWith("[StoreTable_Market] 1: no entry of the store StarterPak"),
                    EndsWith("[MonsterInitialEquipTable] Crusadr: no race Crusadr"),
                    EndsWith("only OpenStore can offer a battle pass"),
                    AllOf(HasSubstr("[RewardTable] has rows that nobody can use"), HasSubstr("Drop_Boar"))));
}

// Otherwise the server would not start with the sample game.
TEST(SampleData, HasNothingAgainstQuestsThatCanBeDone) {
    const SampleData data;
    // Gives WolfMeadow an ogre as a boss of the field, so that a task to hunt one there can be
    // done.
    const auto boss = std::make_shared<FieldBossPointData>();
    boss->spawnInfoId = "OgreDen.Ogre";
    changeable(*Data::FieldTable()->Get("WolfMeadow")).fieldBosses.edit().push_back(boss);
    // Makes a single task and gives what faultOf says of it, which is an empty text if the task
    // can be done. An empty field or resource leaves that condition open.
    const auto faultOfTask = [](QuestTaskType type, const char* field, const char* race, const char* resource,
                                int32_t times = 1) {
        QuestTask task;
        task.type = type;
        task.reqValue = times;
        task.fieldId = field;
        task.resourceId = resource;
        // An empty name is not added, so that the task has no races at all instead of one without
        // a name.
        if (*race) task.raceTypes.edit().emplace_back(race);
        return faultOf(task);
    };
    using enum QuestTaskType;
    // The boss added above has to count as living in the field.
    EXPECT_EQ(faultOfTask(HuntMonster, "WolfMeadow", "Ogre", ""), "");
    EXPECT_EQ(faultOfTask(HuntMonsterItem, "WolfMeadow", "Wolf", "HealingHerbs"), "");
    EXPECT_EQ(faultOfTask(Resource, "WolfMeadow", "", "Shoal"), "");
    // Without a field it is enough that the resource exists, and the next line shows that it must.
    EXPECT_EQ(faultOfTask(Resource, "", "", "IronVein"), "");
    EXPECT_EQ(faultOfTask(Resource, "", "", "IronVain"), "no IronVain");
    // The ogre itself is known here, so the fault lies in the field.
    EXPECT_EQ(faultOfTask(HuntMonster, "Village", "Ogre", ""), "Ogre does not live there");
    EXPECT_EQ(faultOfTask(VisitNpc, "", "", "", 0), "a task asks for nothing");
}

// Tables that are asked for a level by its very number need a row, or a cell, for each.
TEST(SampleData, HigherLevelsAreNeverWorseNorFree) {
    const LogCapture log;
    const SampleData data;
    const auto& sets = Data::LoadedTable<ItemSetBuffTable>();
    const auto& jobs = Data::LoadedTable<CraftGradeProbJobTable>();
    const auto& taken = Data::LoadedTable<ClassChangeItemTable>();
    for (int32_t level = 1; level <= 20; ++level) {
        EXPECT_TRUE(sets.GetStrengthenBuff(level) && sets.GetCashAccStrBuff(level)) << level;
        // Begins by comparing level 1 with level 0, so already the first level has to take more
        // than none. Equal values fail.
        EXPECT_GT(taken.GetStrValue("Str", level), taken.GetStrValue("Str", level - 1)) << level;
    }
    for (int32_t level = 1; level <= 10; ++level) {
        EXPECT_TRUE(sets.GetTierBuff(level)) << level;
        // Equal values pass here; a higher level just must not have a lower multiple.
        EXPECT_GE(jobs.GetProbMultiple(level), jobs.GetProbMultiple(level - 1)) << level;
    }
    // Gives the damage rate of a node's skill at a level. A skill that does no damage gives 0 at
    // each level and so passes the comparison below. A skill has to be found for each of the
    // levels 1 to 5.
    const auto damage = [](const SkillTreeData& node, int32_t level) {
        const SkillData* const skill =
            Data::SkillTable()->GetSkillByLevel(node.raceType, node.skillType, static_cast<uint8_t>(level));
        return skill->IsDamageSkill() ? skill->oper0->damageOp->dmgRate : 0;
    };
    for (const SkillTreeData* const node : Data::SkillTreeTable()->GetAll()) {
        for (int32_t level = 2; level <= 5; ++level)
            EXPECT_GE(damage(*node, level), damage(*node, level - 1)) << node->GetId() << ' ' << level;
    }
    // In the order in which they open.
    const std::vector<const char*> dungeons = {"OldMine", "GoblinVault", "OgreHall", "Rift"};
    for (const RewardType type : {RewardType::Exp, RewardType::Gold}) {
        // The least amount of one kind that a dungeon's common reward brings. The reward needs a
        // point of that kind, as the result of the search is used at once.
        const auto least = [=](const char* dungeon) {
            const auto& points = Data::FieldRewardTable()->GetCommonReward(dungeon, 0)->points;
            return std::ranges::find(points, type, &RewardPoint::type)->min;
        };
        // DeepMine has no place in the list above, so it is compared with OldMine alone.
        EXPECT_GT(least("DeepMine"), least("OldMine"));
        // Sorts by the amounts and not by the names, and two neighbours may bring the same.
        EXPECT_TRUE(std::ranges::is_sorted(dungeons, std::ranges::less(), least));
    }
}

// Jewellery, too: each step costs stones and gold, and may damage the piece.
TEST(SampleData, EachLevelAndTierMakesAPieceOfEquipmentStronger) {
    const LogCapture log;
    const SampleData data;
    for (const ItemData* const item : Data::ItemTable()->GetAll()) {
        if (!ItemUpgradeTable::CanStrengthen(*item)) continue;
        // Adds up what the buffs of a piece give at a strengthening level and a tier. The sum is
        // only compared with that of the same piece, so one buff may stand still as long as the
        // whole grows.
        const auto gives = [&](int32_t strengthen, int32_t tier) {
            float sum = 0;
            for (const ItemBuffOpInfo& each : item->buffs)
                sum += ItemBuffOpInfo::getAmount(0, *item, strengthen, tier, false, each).val;
            return sum;
        };
        // Levels are tried at tier 0 and tiers at level 0, so that neither can hide that the other
        // brings nothing.
        for (int32_t level = 1; level <= ItemStrengthenTable::MaxStrengthen; ++level)
            EXPECT_GT(gives(level, 0), gives(level - 1, 0)) << item->strId.get() << " +" << level;
        for (int32_t tier = 1; tier <= 10; ++tier)
            EXPECT_GT(gives(0, tier), gives(0, tier - 1)) << item->strId.get() << " " << tier;
    }
}

// Every fifth level brings a point for masteries.
TEST(SampleData, TheHighestCharacterCanMasterSomething) {
    const LogCapture log;
    const SampleData data;
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    // The division drops the rest: if the curve ended at level 99, there would be 19 points.
    const int32_t points = Data::LoadedTable<LevelTable>().GetMaxLevel(curve) / 5;
    for (const MasteryData* const mastery : Data::LoadedTable<MasteryTable>().GetAll()) {
        // Each mastery is measured on its own. The points must suffice to bring any one of them to
        // its highest level, not all of them together.
        EXPECT_LE(Data::LoadedTable<SettingsTable>().getTotalUsedMastery(mastery->getMaxLevel()), points)
            << mastery->masteryType;
    }
}

// Its store lists what is for any level, and for just the one that it has.
TEST(SampleData, AGuildThatGrowsFindsAllItsGoodsAgain) {
    const SampleData data;
    const auto& store = Data::LoadedTable<StoreTable>();
    std::vector<const StoreData*> before;
    for (int32_t level = 1; level <= 10; ++level) {
        const auto goods = store.findGuildStore(level);
        // Rows are compared by address, so the very same entry has to be listed again. At level 1
        // there is nothing before it to compare; from then on each level must keep what the last
        // one had, so nothing drops out on the way to level 10.
        for (const StoreData* const each : before) EXPECT_THAT(goods, testing::Contains(each)) << each->id;
        before = goods;
    }
}

// Where something is missing, windows ask whether to go to the store.
TEST(SampleData, TheStoreSellsWhatWindowsLeadThereFor) {
    const SampleData data;
    // A thing counts as sold on a page if some entry of the store has its item type and names the
    // page in its menu.
    const auto expectOn = [](StoreMenuCategory page, std::initializer_list<const char*> things) {
        for (const char* thing : things) {
            // The item type is looked up once, when the lambda is made, and not again for each
            // entry.
            const auto isThere = [=, type = itemType(thing)](const StoreData* entry) {
                return entry->itemType == type && std::ranges::count(entry->menu, page) > 0;
            };
            EXPECT_TRUE(std::ranges::any_of(Data::StoreTable()->GetAll(), isThere)) << thing;
        }
    };
    expectOn(StoreMenuCategory::Material,
             {"Pray_MoreTime_1", "Ticket_Identify_normal", "Ticket_Identify_super", "SlotTicket",
              "ReidentifyStone", "RegradeStone", "RestoreStone", "StrengthenStone_Acc_01"});
    // Who has the best of all else would have nothing to spend his gold on, unless his guild has a castle.
    expectOn(StoreMenuCategory::Material, {"CrestJewel_01"});
    // Whoever strengthens something, or has used up his last stone for an option.
    expectOn(StoreMenuCategory::Package, {"FineWhetstone", "FineArmourStone", "StrengthenStone_Acc_01",
                                          "PowerStone", "VigourStone", "KeenStone", "WardStone"});
}

// All lines of a board are of one colour only when whoever has four rows of it can keep them.
TEST(SampleData, TheLastLineOfCrestsCanBeFilled) {
    const SampleData data;
    EXPECT_GE(Data::CrestTable()->maxLockedSlot, 20);
}

// A wizard gains nothing by the attack of others, nor they by his.
TEST(SampleData, RunesOptionsAndBetterPetsHelpAllClasses) {
    const SampleData data;
    // Passes if the buffs have both kinds of attack or neither. How much each gives is not
    // compared.
    const auto expectForAll = [](const auto& buffs, const std::string& name) {
        const auto has = [&](MonsterAbilityType ability) {
            return std::ranges::any_of(buffs, [=](const auto& buff) { return buff.abilityType == ability; });
        };
        EXPECT_EQ(has(MonsterAbilityType::PhysicalAttack), has(MonsterAbilityType::MagicalAttack)) << name;
    };
    for (const ItemData* const item : Data::ItemTable()->GetAll()) {
        if (item->kindType == ItemKindType::Rune) expectForAll(item->buffs, item->strId.get());
    }
    for (const ItemOptionListData* const option : Data::ItemOptionListTable()->GetAll()) {
        // An option has a single ability and so cannot bring the pair, which leaves it no choice
        // but to bring neither.
        EXPECT_NE(option->abilType, MonsterAbilityType::PhysicalAttack) << option->id;
        EXPECT_NE(option->abilType, MonsterAbilityType::MagicalAttack) << option->id;
    }
    for (const PetData* const pet : Data::PetTable()->GetAll()) {
        // Pets of grade C may favour some classes; the others are judged by their abilities at
        // level 1.
        if (pet->grade != GradeType::C)
            expectForAll(Data::PetAbilityTable()->getPetAbilityData(pet->id, 1)->buffs, pet->id);
    }
    for (const RaceType& hero : Data::ChrTable()->heroDatas) {
        // Each ability that is defined by race has to come to something for each hero, or it would
        // be worth nothing to that class.
        for (const auto* const each : Data::AbilityDefinitionByRaceTypeTable()->GetAll())
            EXPECT_FALSE(each->GetAppliedAbilities(hero).empty())
                << hero.ToString() << " " << toText(each->Id);
    }
}

// Each class has one ability that its fights grow by.
TEST(SampleData, TheCampsRewardHelpsWhoGetsIt) {
    const SampleData data;
    const auto& main = Data::AbilityDefinitionByRaceTypeTable()->Get(MonsterAbilityType::ClassMainBase);
    // Ends the test at once, as main is dereferenced in the loop.
    ASSERT_TRUE(main);
    for (const RewardItem& each : Data::RewardTable()->Get("Quest_Goblins")->items) {
        const ItemData& item = *each.itemData();
        if (item.kindType != ItemKindType::Accessory) continue;
        // Only the first buff is looked at, so the ability that is meant to help has to stand
        // there.
        const MonsterAbilityType ability = item.buffs.front().abilityType;
        for (const auto& [race, abilities] : main->abilitiesByRaceType) {
            // An empty list of races means that anybody can get the item.
            const bool canGet = each.raceTypes.empty() || std::ranges::count(each.raceTypes, race) > 0;
            const bool isTheirs = std::ranges::count(abilities, ability) > 0;
            // Fails only if a race can get the item, its ability is none of that race's main ones,
            // and it is not MaxMp, which is accepted for anyone.
            EXPECT_TRUE(!canGet || isTheirs || ability == MonsterAbilityType::MaxMp) << race.ToString();
        }
    }
}

// Who reads of a goblins' shaman on his way looks for it.
TEST(SampleData, TipsAboutMonstersAreForFieldsThatHaveThem) {
    const SampleData data;
    // The race that each tip is about. Other tips are passed over in the loop, so a new one about
    // a monster is checked only once it has an entry here.
    const std::map<std::string, RaceType> subjects{{"tip_wolves", RaceType("Wolf")},
                                                   {"tip_goblins", RaceType("GoblinShaman")},
                                                   {"tip_ogre", RaceType("Ogre")},
                                                   {"tip_farm", RaceType("Boar")}};
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        // Scenes are kept under the field's id in lower case. A field without a scene has no tips,
        // and the loop below then runs over an empty list.
        const auto* const scene = Data::LoadedTable<SceneTransitionTable>().Get(toLower(*field->id));
        for (const std::string& tip : scene ? *scene->descs : std::vector<std::string>()) {
            const auto subject = subjects.find(tip);
            if (subject == subjects.end()) continue;
            const auto isIt = [&](const auto& point) { // or a leader of its kind
                // Compares models and not races, so a variant with a race of its own but the same
                // model counts, too.
                return Data::GetChrData(point->race())->GetModelId() == subject->second;
            };
            // It may be either a common spawn or a boss of the field.
            EXPECT_TRUE(std::ranges::any_of(*field->spawns, isIt) ||
                        std::ranges::any_of(*field->fieldBosses, isIt))
                << *field->id << ": " << tip;
        }
    }
}

// Otherwise no set would ever have a better grade.
TEST(SampleData, AllEquipmentThatCountsForSetsHasBetterGrades) {
    const LogCapture log;
    const SampleData data;
    for (const ItemData* const item : Data::ItemTable()->GetAll()) {
        // Families are looked up from their piece of grade C, so better pieces are not asked for a
        // family of their own.
        if (!ItemUpgradeTable::CanAddOption(*item) || item->isCashAccessory() || item->grade != GradeType::C)
            continue;
        const auto family = Data::ItemTable()->getItemsSameRepresentativeId(item->id, item->kindType);
        EXPECT_EQ(family.size(), 3U) << item->strId.get();
    }
}

// Designers leave notes in lines without a key, also where other lines have numbers.
TEST(SampleData, ANoteAboveTheRowsOfATableCostsNone) {
    // Here a line without a key is a row like any other, or a mistake.
    const std::set<std::string> takeNoNotes = {
        "AbilityReviseTable", "BattleStatusTimeTable", "ClassChangeItemTable",    "DisabledKindTypeTable",
        "FamilyTable",        "FamilyTreeTable",       "GuildPvPRankRewardTable", "IdentifyGradeCostTable",
        "ItemSetBuffTable",   "ItemTierTable",         "PetSkillLevelTable",      "RebuyTable",
        "StrengthGradeTable", "TutorialTextureTable",  "VoiceClipVolumeTable"};
    const LogCapture log;
    const SampleData data;
    std::string note;
    // The line begins with a comma, so its key is empty. The 60 cells after it put text below as
    // many further columns, including those that hold numbers.
    for (int32_t cell = 0; cell < 60; ++cell) note += ",see below";
    // A copy of the provider, as the static one is about to be replaced. The wrapper calls this
    // copy, since going through the static one would call the wrapper itself, and the last line
    // puts it back.
    const Data::TextProvider files = Data::textProvider;
    Data::textProvider = [&](std::string_view bundle, std::string_view path) {
        std::string text = files(bundle, path);
        // Goes in right after the first line break, which is below the header. In a text without
        // one, find gives npos, and npos + 1 wraps round to 0, so the note comes first.
        if (path.ends_with(".csv")) text.insert(text.find('\n') + 1, note + '\n');
        return text;
    };
    for (const auto& loader : Data::loaders) {
        const auto* const rows = dynamic_cast<const IDataTable*>(Data::GetTable(loader->tableType()));
        if (!rows) continue;
        // Reads the files again, now with the note, to compare the new table with the one loaded
        // before.
        const auto withNote = loader->loadFromRawFiles();
        const bool same = dynamic_cast<IDataTable&>(*withNote).GetAll().size() == rows->GetAll().size();
        // Works both ways: a table outside the list must ignore the note, and one in the list must
        // not. A table that learns to ignore notes has to be taken off the list.
        EXPECT_EQ(same, !takeNoNotes.contains(loader->name())) << loader->name();
    }
    Data::textProvider = files;
}

// Whatever wrote the pack and however it is loaded, the tables are the same.
TEST(SampleData, ParallelLoadingOfItsPackGivesTheSameTables) {
    const LogCapture log;
    const SampleData data;
    // The hash and the pack come from the tables as SampleData loaded them and are what both
    // rounds are measured by.
    const std::string hash = Data::calcHash();
    const std::vector<uint8_t> pack = Data::saveBinary(false);
    for (const bool parallel : {false, true}) {
        // Without this the tables of the round before would still be there, and a load that did
        // nothing could pass.
        Data::Clear();
        Data::UseParallelLoading = parallel;
        Data::MaxThreadNum = 4;
        EXPECT_EQ(Data::loadBinaryAsync(pack, "", false, {})->Wait(), hash);
        // Writing the loaded tables again must give the very same bytes, in whatever order the
        // threads finished.
        EXPECT_EQ(Data::saveBinary(false), pack);
    }
    // A static setting, put back so that later tests load as before.
    Data::UseParallelLoading = false;
}

} // namespace
} // namespace game
