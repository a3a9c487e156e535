/*
 * Turns what happens to a player into deeds, each a task with a target and a number, and hands
 * them on with `tell`. One event can give several: a costume found is told as an item, as a
 * costume and, for some slots, by its slot. The number is either an amount or a level reached, and
 * `isLevel` separates the two. Apart from this, the tables of achievements and battle passes are
 * checked once for tasks that `happens` rules out.
 */
#include "server/subjects/events/Deeds.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/events/BattlePassTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/quests/AchievementTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "state/rewards/RewardInfo.h"

namespace game {

using enum AchievementTaskType;

// An empty wish takes any target. Otherwise the target must be the same or go on with '@': "sword"
// takes "sword" and "sword@2", but not "swordfish".
bool Deed::isFor(std::string_view wanted) const {
    return wanted.empty() || target == wanted || target.starts_with(std::string(wanted) + '@');
}

// Tasks whose number is a state that has been reached, not an amount on top of earlier ones.
// MaxJobLevel is here, as it gets the level itself; AccumJobLevel is not, as it gets the
// difference.
bool Deed::isLevel() const {
    constexpr AchievementTaskType levels[] = {AttendanceInRow,
                                              MonsterLevel,
                                              MaxSkillLevel,
                                              MaxJobLevel,
                                              MaxMasteryLevel,
                                              ItemMaxGrade,
                                              ItemMaxStrengthen,
                                              RareItemGet,
                                              QuestMainChapter,
                                              VehicleMaxLevel,
                                              PetMaxGrade,
                                              PetMaxLevel,
                                              InfTowerMaxLevel,
                                              ArenaMaxRating,
                                              ArenaWinInRow,
                                              LevelMailReward,
                                              CollectionAnyObtain,
                                              CollectionPetObtain,
                                              CollectionCostumeObtain,
                                              CollectionVehicleObtain};
    return std::ranges::count(levels, task) > 0;
}

// Equipment and pets grow in other ways than these, nobody is matched for a date, and the last ones only open
// an event.
bool Deed::happens(AchievementTaskType task) {
    constexpr AchievementTaskType never[] = {None,
                                             ItemMaxLevel,
                                             ItemLevelUpCount,
                                             CostumeSetGet,
                                             DateMatchingRate,
                                             DateMatchingCount,
                                             DateMatchingAsked,
                                             PetMaxStrengthen,
                                             PetStrengthenCount,
                                             PetGradeUpCount};
    // Depends on the order of the enum: SpecialQuest and all tasks with a higher value are out,
    // whether they are in the list above or not.
    return task < SpecialQuest && std::ranges::count(never, task) == 0;
}

// The sign decides: points below 0 have been paid, those above 0 gained. 500 gold paid come as
// -500 and give UseGold with 500. Of gains only mileage gives a deed, and types that are not in
// `kinds` give none when paid.
void tellPaid(Player& player, const List<PointElem>& points) {
    constexpr std::pair<RewardType, AchievementTaskType> kinds[] = {{RewardType::Gold, UseGold},
                                                                    {RewardType::Crystal, UseCrystal},
                                                                    {RewardType::Topaz, UseTopaz},
                                                                    {RewardType::ArenaPoint, UseArenaPoint},
                                                                    {RewardType::Mileage, PurchaseMileage}};
    const auto amount = [](int64_t point) {
        // A deed has a 32-bit number. 3,000,000,000 is told as 2,147,483,647, where a plain cast
        // would not keep the value.
        return static_cast<int32_t>(std::min<int64_t>(point, INT32_MAX));
    };
    for (const PointElem& each : points) {
        if (each.type == RewardType::Mileage && each.point > 0)
            Deed{GetPointMileage, {}, amount(each.point)}.tell(player);
        if (each.point >= 0) continue;
        const auto kind = std::ranges::find(kinds, each.type, [](const auto& pair) { return pair.first; });
        if (kind != std::end(kinds)) Deed{kind->second, {}, amount(-each.point)}.tell(player);
    }
}

// Tells the costume by its name, then by the kind of its slot. Some slots share a task, as wing
// and waist do, but each slot is in the list once, so at most one more deed follows. A slot that
// is not in the list gives CostumeGet alone.
static void tellCostume(Player& player, const ItemData& costume) {
    constexpr std::pair<ItemSlotType, AchievementTaskType> kinds[] = {
        {ItemSlotType::Costume_Wing, CostumeWingWaistGet}, {ItemSlotType::Costume_Waist, CostumeWingWaistGet},
        {ItemSlotType::Costume_Face, CostumeFaceGet},      {ItemSlotType::Costume_Hair, CostumeHairGet},
        {ItemSlotType::Costume_Hat, CostumeHeadAccGet},    {ItemSlotType::Costume_HeadUp, CostumeHeadAccGet},
        {ItemSlotType::Costume_Mask, CostumeMaskGet},      {ItemSlotType::Costume_Glasses, CostumeGlassGet}};
    Deed{CostumeGet, costume.strId.get()}.tell(player);
    for (const auto& [slot, task] : kinds) {
        if (slot == costume.slot) Deed{task}.tell(player);
    }
}

// Goes through a reward by kinds and tells each thing found. An item counts as 1, while a stack of
// 5 materials is a single deed with the number 5.
void tellFound(Player& player, const RewardInfo& found) {
    const auto grade = [](const auto& data) { return static_cast<int32_t>(data.grade); };
    const auto nameOf = [](const auto& data) { return EnumUtil<GradeType>::ToString(data.grade); };
    const auto tell = [&](int32_t type, int32_t number) {
        const ItemData* const item = Data::GetItemData(type);
        if (!item) return;
        Deed{ItemGet, item->strId.get(), number}.tell(player);
        // Costumes end here, so their grade never counts for ItemMaxGrade or RareItemGet. Nor does
        // that of stackable items, which the next condition leaves out.
        if (item->isCostume()) return tellCostume(player, *item);
        if (!item->isStackable()) {
            Deed{ItemMaxGrade, {}, grade(*item)}.tell(player);
            Deed{RareItemGet, {}, grade(*item)}.tell(player);
        }
    };
    for (const auto& item : found.items) tell(item->type, 1);
    for (const auto& stack : found.materials) tell(stack->subId, stack->num);
    for (const PointElem& each : found.points->vals) {
        // `tellPaid` knows both directions of mileage, so a gain is told there as GetPointMileage.
        // Other points are not handed on.
        if (each.type == RewardType::Mileage) tellPaid(player, {each});
    }
    for (const auto& pet : found.pets) {
        Deed{PetGet}.tell(player);
        // A pet without data still counts as one found, but has no grade to tell. Below, the grade
        // goes out twice: its name as a target, for those who want a certain one, and its value as
        // a number, for the highest so far. Vehicles have only the first.
        if (!pet->data()) continue;
        Deed{PetGetGrade, nameOf(*pet->data())}.tell(player);
        Deed{PetMaxGrade, {}, grade(*pet->data())}.tell(player);
    }
    for (const auto& vehicle : found.vehicles) {
        Deed{VehicleAccum}.tell(player);
        if (vehicle->data()) Deed{VehicleGetGrade, nameOf(*vehicle->data())}.tell(player);
    }
}

// Call it after the level has been raised, with the level from before. From 7 to 10 it tells
// MaxJobLevel with 10 and AccumJobLevel with 3; without a rise it tells nothing.
void tellJobLevel(Player& player, JobType job, int32_t before) {
    const int32_t level = player.team->team.GetJobLevel(job);
    if (level <= before) return;
    Deed{MaxJobLevel, {}, level}.tell(player);
    Deed{AccumJobLevel, {}, level - before}.tell(player);
}

namespace {

struct Checked {
    bool isDone = false;
};
const SharedState<Checked> checked("checkedachievements");

// Only writes to the log: the row stays in its table, and the check goes on with the next one.
void check(const char* what, const auto& id, AchievementTaskType task) {
    if (!Deed::happens(task))
        Logger::Error(format("{0} {1} counts {2}, which nobody can do", what, id, task));
}
void checkTables(GameServer& server) {
    const auto* const table = Data::GetTable<AchievementTable>();
    // The order matters: while there is no table of achievements the mark is not set, and a later
    // call tries again. The first call that finds the table sets it, and all later ones end here.
    if (!table || std::exchange(checked.of(server).isDone, true)) return;
    for (const AchievementData* const row : table->GetAll()) check("Achievement", row->id, row->taskType);
    const auto* const passes = Data::GetTable<BattlePassTable>();
    if (!passes) return;
    for (const BattlePassData* const pass : passes->GetAll()) {
        for (const BattlePassAchievement& each : pass->achievements)
            check("Battle pass", pass->id, each.taskType);
    }
}
const Chore tables(checkTables);

} // namespace
} // namespace game
