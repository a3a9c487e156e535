/*
 * Collects the keys of the texts that the loaded tables call for, each as a category, "@" and a
 * key. neededTexts calls the helpers one after another, and they all insert into its one set, so a
 * text that several rows ask for stands there once. Some keys come from the ids of rows, some from
 * the members of enums, and others from single fields of quests, skills, recipes and places. The
 * helpers only read the tables and add to the set, so their order does not matter.
 */
#include "tools/Client/NeededTexts.h"

#include "client/texts/AchievementDescTool.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/abilities/MasteryTable.h"
#include "data/characters/ChrTable.h"
#include "data/characters/JobTable.h"
#include "data/collections/BrekStoneTable.h"
#include "data/collections/CollectionTable.h"
#include "data/collections/FieldGuideTable.h"
#include "data/craft/CraftTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/kinds/GuildFieldData.h"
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
#include "data/skills/operations/SkillOperation.h"
#include "data/social/FamilyTable.h"
#include "data/store/StoreTable.h"

namespace game {
namespace {

using Names = std::set<std::string>;

// Asks for one text per row, under the row's id in lower case: a row "WolfPelt" in the category
// "itemnames" gives "itemnames@wolfpelt".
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
        // The comparison comes after lower-casing, so members written None or MaxCount are left
        // out, being no values that need a text.
        if (key != "none" && key != "maxcount") names.insert(category + "@" + key);
    }
}

void addSteps(Names& names, const QuestData& quest) {
    for (std::size_t i = 0; i < quest.tasks.size(); ++i) {
        // The key has the task's place in the whole list, counted from 0, and rewards keep their
        // place though they get no text. If the second of three tasks of quest 12 is a reward, the
        // keys are "questnames@12-0" and "questnames@12-2".
        if (quest.tasks[i].type != QuestTaskType::Reward)
            names.insert(format("questnames@{0}-{1}", quest.id, i));
    }
}

// All that events and passes of operators can ask for. The special kinds only open an event.
void addDeeds(Names& names) {
    for (const auto each : EnumUtil<AchievementTaskType>::GetValues()) {
        // This goes by the order of the enum: SpecialQuest and whatever has a higher value are
        // left out, so a new member's position decides whether it needs a text.
        if (each != AchievementTaskType::None && each < AchievementTaskType::SpecialQuest)
            names.insert("achievementtargetname@" + toLower(AchievementDescTool::keyOf(each)));
    }
}

// The groups in which recipes are listed. Festivals have their own.
void addRecipeGroups(Names& names) {
    for (const CraftData* const recipe : Data::LoadedTable<CraftTable>().GetAll()) {
        // Without the check for an empty category, such a recipe would ask for the bare key
        // "craftcategories@".
        if (recipe->job != JobType::Event && !recipe->category.empty())
            names.insert("craftcategories@" + toLower(recipe->category.get()));
    }
}

// Windows of some dungeons say what it is like there, those of others by which rules one fights, and a gate
// within a field what lies behind it.
void addPlaces(Names& names) {
    // Takes any number of lists of fields and adds the id of each field under the one category.
    // The lists may have different types, as `add` is generic and the fold calls it once per list.
    const auto describe = [&](const std::string& category, const auto&... lists) {
        const auto add = [&](const auto& fields) {
            for (const auto& field : fields) names.insert(category + "@" + toLower(field->id.get()));
        };
        (add(lists), ...);
    };
    const FieldTable& all = *Data::FieldTable();
    // The exp and boss dungeons are in this call and the next, so each of them needs a text in
    // both categories.
    describe("fielddescs", all.expDungeons, all.bossDungeons, all.guildExpDungeons);
    describe("dungeondesc", all.expDungeons, all.bossDungeons, all.normalDungeons, all.resourceDungeons,
             all.dailyDungeons);
    describe("fieldnames", all.GetAll());
    for (const FieldData* const field : all.GetAll()) {
        for (const auto& point : field->npcs) {
            // Only points of the kind WarpPointIn that have a resourceId get a name, and the key
            // is that resourceId, not the id of the field.
            if (point->npcType == NpcType::WarpPointIn && !point->resourceId.empty())
                names.insert("fieldwarppointnames@" + toLower(point->resourceId.get()));
        }
    }
}

// What skills do to their targets, as the battle says it and as it stands among what a monster can do.
void addStates(Names& names, const SkillData& skill) {
    // A skill has up to three operations, and each may be missing or have no abnormal state. A
    // state written "Stun" would give two keys, "statetypes@stun" and
    // "monsterattibutes@abnormalstateop_stun".
    for (const auto& part : {skill.oper0, skill.oper1, skill.operSelf}) {
        if (!part || !part->abnormalStateOp.present()) continue;
        const MonsterStateType state = part->abnormalStateOp->abnormalStateType2;
        // None and values below it stand for no state, so they ask for no text.
        if (state <= MonsterStateType::None) continue;
        names.insert("statetypes@" + toLower(toText(state)));
        names.insert("monsterattibutes@abnormalstateop_" + toLower(toText(state)));
    }
}

} // namespace

Names neededTexts() {
    Names names;
    addRows<AchievementTable>(names, "achievements");
    addRows<AchievementTable>(names, "achievementsdetail");
    addRows<BrekStoneTable>(names, "brekstonenames");
    addRows<ChrTable>(names, "characternames");
    addRows<CollectionTable>(names, "collectionnames");
    addRows<FamilyTable>(names, "familynames");
    addRows<ItemTable>(names, "itemnames");
    addRows<JobTable>(names, "jobnames");
    addRows<JobTable>(names, "jobdescs");
    addRows<PetTable>(names, "petnames");
    addRows<QuestChapterTable>(names, "chapternames");
    addRows<QuestTable>(names, "questnames");
    // Resources share the category of the items, so an id that is in both tables needs only one
    // text.
    addRows<ResourceTable>(names, "itemnames");
    addRows<SkillTable>(names, "skillnames");
    addRows<SkillTable>(names, "skilldescs");
    addRows<StoreTable>(names, "storenames");
    addRows<VehicleTable>(names, "vehiclenames");
    addRows<VehicleTable>(names, "vehicledescs");
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) addSteps(names, *quest);
    for (const FieldGuideData* const entry : Data::LoadedTable<FieldGuideTable>().GetAll()) {
        // Entries that are disabled or marked specialreward ask for no name.
        if (!entry->specialreward && !entry->disabled) names.insert(format("fieldguidenames@{0}", entry->id));
    }
    for (const MasteryData* const mastery : Data::LoadedTable<MasteryTable>().GetAll()) {
        // The key is the masteryType, not the id of the row, so rows of the same type share one
        // name and one description.
        names.insert(format("masterynames@{0}", mastery->masteryType));
        names.insert(format("masterydescs@{0}", mastery->masteryType));
    }
    for (const SkillData* const skill : Data::SkillTable()->GetAll()) addStates(names, *skill);
    addPlaces(names);
    // Descriptions are asked for only for the races in heroDatas, while names were asked for above
    // for every row of ChrTable.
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
