#include "tests/support/SampleData.h"

#include <gmock/gmock.h>

#include "data/characters/ChrTable.h"
#include "data/characters/MonsterInitialEquipTable.h"
#include "data/items/ItemTable.h"
#include "data/loading/ILoader.h"
#include "data/loading/PackLoading.h"
#include "data/parameters/TeamParameter.h"
#include "data/pets/PetTable.h"
#include "data/rewards/RewardTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ContainsRegex;
using testing::Each;

TEST(SampleData, LoadsWithoutAnErrorAndNamesOnlyWhatIsThere) {
    const LogCapture log(Logger::levelWarning);
    const SampleData data;
    for (const auto& [type, table] : Data::tables) EXPECT_TRUE(table->CheckTableError()) << type.name();
    EXPECT_THAT(log.lines(), Each(ContainsRegex("file (is not exist|not found)")))
        << "a table may have no samples";
    EXPECT_TRUE(Data::isLoaded());
    EXPECT_EQ(Data::preLoaders.at(0)->name(), "LanguageTable");
    EXPECT_EQ(Data::TeamTable(), Data::GetTable<TeamParameter>());

    for (const ChrData* race : Data::ChrTable()->GetAll()) EXPECT_EQ(race->model().id, race->GetModelId());
    for (const PetData* pet : Data::PetTable()->GetAll()) EXPECT_NE(Data::GetChrData(pet->raceType), nullptr);
    for (const ItemData* item : Data::ItemTable()->GetAll()) {
        EXPECT_TRUE(item->rewardId.absent() || Data::RewardTable()->Get(item->rewardId));
    }
    for (const SkillTreeData* node : Data::SkillTreeTable()->GetAll()) {
        EXPECT_NE(Data::SkillTable()->Get(node->GetId()), nullptr) << node->GetId();
    }
    for (const RaceType& hero : Data::ChrTable()->heroDatas) {
        EXPECT_NE(Data::MonsterInitialEquipTable()->getItems(hero), nullptr) << hero.rtype();
        EXPECT_NE(Data::SkillTable()->GetSkill(hero, 0), nullptr) << hero.rtype();
    }
}

// Whatever wrote the pack and however it is loaded, the tables are the same.
TEST(SampleData, ParallelLoadingOfItsPackGivesTheSameTables) {
    const LogCapture log;
    const SampleData data;
    const std::string hash = Data::calcHash();
    const std::vector<uint8_t> pack = Data::saveBinary(false);
    for (const bool parallel : {false, true}) {
        Data::Clear();
        Data::UseParallelLoading = parallel;
        Data::MaxThreadNum = 4;
        EXPECT_EQ(Data::loadBinaryAsync(pack, "", false, {})->Wait(), hash);
        EXPECT_EQ(Data::saveBinary(false), pack);
    }
    Data::UseParallelLoading = false;
}

} // namespace
} // namespace game
