/*
 * Checks that names which one table uses for rows of another lead somewhere, and logs an error
 * where they do not. Nothing is repaired and the check goes on after an error, so one run reports
 * all that it finds. Rows walks a whole table and lets a lambda pick the names out of each row,
 * while parameters and some of the fields are looked up directly. The four passes at the end cover
 * rewards, races, fields and goods.
 */
#include "data/loading/AbsentRows.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/abilities/AbilityDefinitionByRaceTypeTable.h"
#include "data/abilities/MasteryTable.h"
#include "data/characters/ChrTable.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "data/characters/presets/MonsterInitialCostumeTable.h"
#include "data/characters/presets/MonsterInitialEquipTable.h"
#include "data/collections/FieldGuideTable.h"
#include "data/combat/DamageClassAdTable.h"
#include "data/craft/ItemCombineTable.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/modes/GuildPvPRankRewardTable.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/TeamParameter.h"
#include "data/pets/PetTable.h"
#include "data/quests/AchievementTable.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestScrollRewardTable.h"
#include "data/rewards/RewardTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/store/StoreExeTable.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "data/tutorials/BeginnerTutorialTable.h"

namespace game {
namespace {

// All rows of a table, whose name begins what is told of them.
template <class Table>
class Rows {
public:
    explicit Rows(std::string_view name) : name_(name) {}

    // `names(row, need)` calls `need(name)` for what must be a row of `Others`; an empty name is none.
    template <class Others, class Names>
    const Rows& name(std::string_view kind, Names names) const {
        // The callback given to the lambda belongs to the current row, so that a message can tell
        // its id. The lambda may call it many times or not at all, and each absent name gets its
        // own message.
        for (const auto* const row : Data::LoadedTable<Table>().GetAll()) {
            names(*row, [&](const auto& named) {
                const std::string id = toText(named);
                // The name "None" passes like an empty one, so rows that leave a reference unset
                // cause no message.
                if (id.empty() || id == "None" || has<Others>(id)) return;
                Logger::Error(format("[{0}] {1}: no {2} {3}", name_, row->GetId(), kind, id));
            });
        }
        // Returning the object allows several checks in one statement. The callers use
        // temporaries, so the reference must not be kept beyond that statement.
        return *this;
    }
    template <class Names>
    const Rows& rewards(Names names) const {
        return name<RewardTable>("reward", names);
    }
    template <class Names>
    const Rows& races(Names names) const {
        return name<ChrTable>("race", names);
    }

private:
    template <class Others>
    static bool has(const std::string& id) {
        // Characters are looked up by RaceType, the other tables by the text itself. The choice is
        // made at compile time, so the lookup by text need not compile for ChrTable.
        if constexpr (std::is_same_v<Others, ChrTable>)
            return Data::GetChrData(RaceType(id)) != nullptr;
        else
            return Data::LoadedTable<Others>().Get(id) != nullptr;
    }

    // A view and no copy, so the text must outlive the object, as the literals passed below do.
    std::string_view name_;
};

void nameAbsentRewards() {
    Rows<AchievementTable>("AchievementTable").rewards([](const auto& row, auto need) {
        // Rewards belong to the steps of an achievement, so each step is checked.
        for (const AchievementStepData& step : row.stepDatas) need(step.rewardId);
    });
    Rows<BeginnerTutorialTable>("BeginnerTutorialTable").rewards([](const auto& row, auto need) {
        need(row.rewardId);
    });
    Rows<FieldRewardTable>("FieldRewardTable").rewards([](const auto& row, auto need) {
        // A field has one reward for everybody and further ones by rank, and both kinds are
        // checked.
        need(row.commonRewardId);
        for (const auto& each : row.rankRewards) need(each.rewardId);
    });
    Rows<GuildPvPRankRewardTable>("GuildPvPRankRewardTable").rewards([](const auto& row, auto need) {
        need(row.rewardId);
    });
    Rows<InfTowerTable>("InfTowerTable").rewards([](const auto& row, auto need) { need(row.reward); });
    Rows<ItemCombineTable>("ItemCombineTable").rewards([](const auto& row, auto need) {
        need(row.rewardId);
    });
    Rows<ItemSkillTable>("ItemSkillTable").rewards([](const auto& row, auto need) {
        need(row.pkKillReward);
    });
    Rows<ResourceTable>("ResourceTable").rewards([](const auto& row, auto need) { need(row.reward); });
    Rows<SpawnInfoTable>("SpawnInfoTable")
        .rewards([](const auto& row, auto need) { // it tells of others itself
            need(row.rewardIdByDice);
        });
    // Here RewardTable is the table that names, and the rows must be in QuestScrollRewardTable.
    Rows<RewardTable>("RewardTable")
        .name<QuestScrollRewardTable>("quest scrolls",
                                      [](const auto& row, auto need) { need(row.questScrollRewardId); });
    const GameParameters& rules = Data::LoadedTable<GameParameters>();
    // These rules are lists inside the parameters and not rows of a table, so they are checked by
    // hand. The message gives the grade in place of a row id and reads the same for pets and
    // vehicles.
    for (const auto* const kinds : {&rules.petCombineInfos, &rules.vehicleCombineInfos}) {
        for (const CombineInfo& rule : *kinds) {
            if (!rule.failRewardId.empty() && !Data::RewardTable()->Get(rule.failRewardId))
                Logger::Error(format("[GameParameters] {0}: no reward {1}", rule.grade, rule.failRewardId));
        }
    }
}

// Whoever is of such a race has nothing of what the row gives.
void nameAbsentRaces() {
    Rows<AbilityDefinitionByRaceTypeTable>("AbilityDefinitionByRaceTypeTable")
        .races([](const auto& row, auto need) {
            // The races are the keys of the map; the abilities are not looked at.
            for (const auto& [race, abilities] : row.abilitiesByRaceType) need(race);
        });
    Rows<DamageClassAdTable>("DamageClassAdTable").races([](const auto& row, auto need) {
        // A row has one attacker and a hit rate for each of several defenders, all of them races.
        need(row.attackerId);
        for (const DefenderHitRate& each : row.items) need(each.defender);
    });
    Rows<FieldGuideTable>("FieldGuideTable").races([](const auto& row, auto need) {
        for (const FieldGuideThumbnail& each : row.thumbnails) {
            // Only in entries for hunting is tid taken as a race. For other types it goes
            // unchecked, as a lookup among the characters would report it wrongly.
            if (row.type == FieldGuideType::Hunt) need(each.tid);
        }
    });
    Rows<MasteryTable>("MasteryTable").races([](const auto& row, auto need) { need(row.raceType); });
    Rows<MonsterInitialCostumeTable>("MonsterInitialCostumeTable").races([](const auto& row, auto need) {
        need(row.raceType);
    });
    Rows<MonsterInitialEquipTable>("MonsterInitialEquipTable").races([](const auto& row, auto need) {
        need(row.raceType);
    });
    Rows<PetTable>("PetTable").races([](const auto& row, auto need) { need(row.raceType); });
    Rows<RewardTable>("RewardTable").races([](const auto& row, auto need) {
        for (const RewardItem& item : row.items) {
            // An item of a reward may list several races. One that lists none adds no check.
            for (const RaceType& race : item.raceTypes) need(race);
        }
    });
    Rows<SkillLevelValueTable>("SkillLevelValueTable").races([](const auto& row, auto need) {
        need(row.raceType);
    });
}

// Whoever comes to a field that nobody has could never play again.
void nameAbsentFields() {
    // Unlike the callback of Rows, this one looks up an empty name too and reports it. A caller
    // for which an empty name is allowed has to test for that first.
    const auto need = [](std::string_view table, std::string_view field) {
        if (!Data::FieldTable()->Get(std::string(field)))
            Logger::Error(format("[{0}] no field {1}", table, field));
    };
    need("TeamParameter", Data::LoadedTable<TeamParameter>().initialFieldId);
    for (const std::string& town : Data::LoadedTable<GameParameters>().townIds) need("GameParameters", town);
    // The id of such a row is itself the name of a field, so a row without its field is reported.
    for (const auto* const row : Data::LoadedTable<FieldInfoTable>().GetAll())
        need("FieldInfoTable", row->id);
    for (const auto* const row : Data::QuestChapterTable()->GetAll()) {
        // A chapter may do without a field.
        if (!row->fieldId.empty()) need("QuestChapterTable", row->fieldId.get());
    }
    // Through Rows, an empty regenFieldId passes without a message.
    Rows<PkDeathPenaltyTable>("PkDeathPenaltyTable")
        .name<FieldTable>("field", [](const auto& row, auto need) { need(row.regenFieldId); });
}

// A button does nothing, or somebody pays real money for it.
void nameAbsentGoods() {
    Rows<SpecialOfferPopupTable>("SpecialOfferPopupTable")
        .name<StoreTable>("entry of the store", [](const auto& row, auto need) { need(row.storeId); });
    // The row's own id must be an entry of the store, whereas the tables before and after this one
    // name the entry in a separate member.
    Rows<StoreExeTable>("StoreExeTable")
        .name<StoreTable>("entry of the store", [](const auto& row, auto need) { need(row.id); });
    Rows<StoreTable_Market>("StoreTable_Market")
        .name<StoreTable>("entry of the store", [](const auto& row, auto need) { need(row.storeid); });
    const GameParameters& rules = Data::LoadedTable<GameParameters>();
    for (const std::string& entry :
         {rules.getExpandInventoryStoreItem(), rules.getExpandWarehouseStoreItem()}) {
        // An empty name passes here, so either of the two may be left unset.
        if (!entry.empty() && !Data::StoreTable()->Get(entry))
            Logger::Error("[GameParameters] the store has no " + entry);
    }
}

} // namespace

void nameAbsentRows() {
    // No pass uses what another has found, so their order only decides the order of the messages.
    nameAbsentRewards();
    nameAbsentRaces();
    nameAbsentFields();
    nameAbsentGoods();
}

} // namespace game
