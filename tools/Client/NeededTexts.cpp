#include "tools/Client/NeededTexts.h"

#include "client/texts/AchievementDescTool.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/characters/ChrTable.h"
#include "data/characters/JobTable.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/quests/AchievementTable.h"
#include "data/quests/AchievementTaskType.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardType.h"
#include "data/skills/SkillTable.h"
#include "data/social/FamilyTable.h"
#include "data/store/StoreTable.h"

namespace game {
namespace {

using Names = std::set<std::string>;

template <class Table>
void addRows(Names& names, const std::string& category) {
    for (const auto* row : Data::LoadedTable<Table>().GetAll()) {
        names.insert(category + "@" + toLower(toText(row->GetId())));
    }
}

template <class Enum>
void addMembers(Names& names, const std::string& category) {
    for (const Enum each : EnumUtil<Enum>::GetValues()) {
        const std::string key = toLower(EnumUtil<Enum>::ToString(each));
        if (key != "none" && key != "maxcount") names.insert(category + "@" + key);
    }
}

void addSteps(Names& names, const QuestData& quest) {
    for (std::size_t i = 0; i < quest.tasks.size(); ++i) {
        if (quest.tasks[i].type != QuestTaskType::Reward)
            names.insert(format("questnames@{0}-{1}", quest.id, i));
    }
}

// All that events and passes of operators can ask for. The special kinds only open an event.
void addDeeds(Names& names) {
    for (const auto each : EnumUtil<AchievementTaskType>::GetValues()) {
        if (each != AchievementTaskType::None && each < AchievementTaskType::SpecialQuest)
            names.insert("achievementtargetname@" + toLower(AchievementDescTool::keyOf(each)));
    }
}

// The groups in which recipes are listed. Festivals have their own.
void addRecipeGroups(Names& names) {
    for (const CraftData* const recipe : Data::LoadedTable<CraftTable>().GetAll()) {
        if (recipe->job != JobType::Event && !recipe->category.empty())
            names.insert("craftcategories@" + toLower(recipe->category.get()));
    }
}

} // namespace

Names neededTexts() {
    Names names;
    addRows<AchievementTable>(names, "achievements");
    addRows<BrekStoneTable>(names, "brekstonenames");
    addRows<ChrTable>(names, "characternames");
    addRows<CollectionTable>(names, "collectionnames");
    addRows<FamilyTable>(names, "familynames");
    addRows<FieldInfoTable>(names, "fieldnames");
    addRows<ItemTable>(names, "itemnames");
    addRows<JobTable>(names, "jobnames");
    addRows<PetTable>(names, "petnames");
    addRows<QuestChapterTable>(names, "chapternames");
    addRows<QuestTable>(names, "questnames");
    addRows<ResourceTable>(names, "itemnames");
    addRows<SkillTable>(names, "skillnames");
    addRows<SkillTable>(names, "skilldescs");
    addRows<StoreTable>(names, "storenames");
    addRows<VehicleTable>(names, "vehiclenames");
    addRows<VehicleTable>(names, "vehicledescs");
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) addSteps(names, *quest);
    for (const RaceType& hero : Data::ChrTable()->heroDatas)
        names.insert("characterdescs@" + toLower(hero.rtype()));
    addMembers<ItemKindType>(names, "itemkinds");
    addMembers<MonsterAbilityType>(names, "abilitytypes");
    addMembers<RewardType>(names, "pointnames");
    addDeeds(names);
    addRecipeGroups(names);
    return names;
}

} // namespace game
