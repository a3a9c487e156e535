#include "state/rewards/RewardInfoHelper.h"

#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/math/CappedSum.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/growth/ItemTierProbByGotchaTable.h"
#include "data/items/ItemTable.h"
#include "data/items/options/OptionSlotNum.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/RewardTypeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

thread_local MersenneTwister RewardInfoHelper::randomStatic = MersenneTwister::seededBySystem();

namespace {

using namespace RewardInfoHelper;
using RewardInfoCreator::BonusInfo;

// Draws from a row, or an entry of none. For its members see pickRewardItemsFromPreset.
struct Draw {
    RewardInfo& target;
    const RaceType& race;
    MersenneTwister& random;
    int32_t period;
    float dropRate;
    std::span<const ItemFlag> parentFlags;
    const RewardData* preset = nullptr;
    const Draw* outer = nullptr; // which came to an entry that refers to the row
};

// An entry on its way into a reward. For its members see addRewardItem.
struct Entry : Draw {
    const RewardItem& item;
    int32_t total; // of what it gives
    RewardPickType nestedPickType;
};

bool drawFlags(std::span<const ItemFlag> flags, float prob) {
    return prob > 0 && !flags.empty() && randomStatic.hits(prob);
}

bool contains(std::span<const ItemFlag> flags, ItemFlag flag) {
    return std::ranges::find(flags, flag) != flags.end();
}

uint32_t endOfPeriod(int32_t hours) {
    return IPeriodItemUtil::endAfter(int64_t{hours} * TimeUtil::Const_SecPerHour);
}

// --- Entries by their kinds ---

bool addItem(const Entry& entry, const ItemData* data, int32_t count) {
    if (!data) return false;
    const RewardItem& item = entry.item;
    const auto [strengthen, optionSlotNum] = item.GetStrengthenAndOptionSlotNum(entry.random, data->grade);
    return doAddItem(entry.target, *data, count, strengthen, 0, entry.period, optionSlotNum,
                     entry.parentFlags, item.flags, item.flagProb);
}

// The items that the entry draws from. None, and a warning, for a group without any.
List<const ItemData*> itemsOf(const Entry& entry) {
    const Text& group = entry.item.group;
    List<const ItemData*> items;
    if (const ItemTable* const table = Data::ItemTable()) {
        const bool ofAllRaces = entry.item.type == RewardItem::Type::ItemGroup;
        items = ofAllRaces ? table->getItemsByGroup(group) : table->getItemsByGroupAndRace(group, entry.race);
    }
    if (items.empty()) {
        Logger::Warning(format("ItemGroup({0} + {1}) is empty ", group, entry.race.ToString()));
    }
    return items;
}

bool addItemsOfGroup(const Entry& entry) {
    const List<const ItemData*> items = itemsOf(entry);
    if (items.empty()) return false;
    bool added = false;
    for (int32_t i = 0; i < entry.total; ++i) {
        added |= addItem(entry, PickItem(items, entry.item.probId, entry.random), 1);
    }
    return added;
}

bool addLastItemOfGroup(const Entry& entry) {
    const List<const ItemData*> items = itemsOf(entry);
    return !items.empty() && addItem(entry, items.get().back(), entry.total);
}

// A row of the pet or vehicle table, or null and an error for a group without rows.
template <class Table>
const typename Table::Row* pickOfGroup(const Entry& entry, const Table* table) {
    const auto* const rows = table ? table->getListsByGroup(entry.item.group) : nullptr;
    if (rows) return ContainerExtention::Pick(*rows, entry.random);
    Logger::Error(format("{0}({1}) is empty ", entry.item.type, entry.item.group));
    return nullptr;
}

// Adds a pet or vehicle `total` times, and once for none.
void addAnimals(const Entry& entry, void (&add)(RewardInfo&, std::string_view, int32_t), const Text& id) {
    for (int32_t i = entry.total == 0 ? 1 : entry.total; i > 0; --i) add(entry.target, id, entry.period);
}

// What the items of a referred row get from the entry.
std::vector<ItemFlag> flagsForNested(const Entry& entry) {
    std::vector<ItemFlag> flags;
    if (drawFlags(entry.item.flags, entry.item.flagProb)) flags = entry.item.flags;
    for (const ItemFlag flag : entry.parentFlags) {
        if (!contains(flags, flag)) flags.push_back(flag);
    }
    return flags;
}

bool isBeingDrawn(const RewardData* preset, const Draw* draw) {
    while (draw && draw->preset != preset) draw = draw->outer;
    return draw;
}

void pickItems(const Draw& draw, int32_t totalCount, RewardPickType defaultPickType);

bool addReferredRow(const Entry& entry) {
    const RewardData* const preset = entry.item.rewardData();
    if (!preset) {
        Logger::Error(format("Reward({0}) is empty ", entry.item.group));
        return false;
    }
    if (isBeingDrawn(preset, &entry)) {
        Logger::Error(format("Reward({0}) refers to itself", preset->id));
        return false;
    }
    if (preset->IsContentLocked()) return false;
    for (const RewardPoint& point : preset->points) {
        addPointOrCrystal(entry.target, BonusInfo::Null, point.type, point.getValue(entry.random),
                          preset->id);
    }
    const std::vector<ItemFlag> flags = flagsForNested(entry);
    pickItems({entry.target, entry.race, entry.random, entry.period, entry.dropRate, flags, preset, &entry},
              entry.total, entry.nestedPickType);
    return true;
}

bool addSystemSupport(const Entry& entry) {
    const RewardItem& item = entry.item;
    if (doAddSystemSupport(entry.target, item.group, item.max, SystemSupport::SrcType::Reward)) return true;
    Logger::Error(format("SystemSupport({0}) is Notable ", item.group));
    return false;
}

bool addPoints(const Entry& entry) {
    const RewardType type = RewardTypeUtil::Convert(entry.item.type);
    if (type == RewardType::None || type == RewardType::Exp) return false;
    if (type == RewardType::Crystal) {
        entry.target.SetCrystalReward(Platform::Character, entry.total, "CreatePointReward");
    } else {
        entry.target.points.edit().Add(type, entry.total);
    }
    return true;
}

bool addEntry(const Entry& entry) {
    const RewardItem& item = entry.item;
    switch (item.type) {
        case RewardItem::Type::Item:
            return addItem(entry, item.itemData(), entry.total);
        case RewardItem::Type::ItemGroup:
        case RewardItem::Type::ItemGroupStore:
            return addItemsOfGroup(entry);
        case RewardItem::Type::ItemGroupQuest:
            return addLastItemOfGroup(entry);
        case RewardItem::Type::Pet:
            addAnimals(entry, doAddPet, item.petId);
            return true;
        case RewardItem::Type::Vehicle:
            addAnimals(entry, doAddVehicle, item.vehicleId);
            return true;
        case RewardItem::Type::PetGroup: {
            const PetData* const pet = pickOfGroup(entry, Data::PetTable());
            if (pet) doAddPet(entry.target, pet->id, entry.period);
            return pet;
        }
        case RewardItem::Type::VehicleGroup: {
            const VehicleData* const vehicle = pickOfGroup(entry, Data::VehicleTable());
            if (vehicle) doAddVehicle(entry.target, vehicle->id, entry.period);
            return vehicle;
        }
        case RewardItem::Type::Reward:
            return addReferredRow(entry);
        case RewardItem::Type::SystemSupport:
            return addSystemSupport(entry);
        default:
            return addPoints(entry);
    }
}

// Adds an entry `count` times. False for none and when it gives nothing.
bool addDrawn(const Draw& draw, const RewardItem* item, int32_t count, RewardPickType nestedPickType) {
    if (!item) return false;
    const int32_t each = draw.random.Next(item->min, item->max + 1);
    if (each < 1) return false;
    Entry entry{draw, *item, each * count, nestedPickType};
    if (entry.period == 0) entry.period = item->period;
    return addEntry(entry);
}

bool addEachByChance(const Draw& draw, int32_t totalCount) {
    // Allocated once for each thread. A draw within this one finds none and has its own.
    thread_local std::vector<const RewardItem*> kept;
    std::vector<const RewardItem*> picked = std::exchange(kept, {});
    bool added = false;
    for (int32_t i = 0; i < totalCount; ++i) {
        picked.clear();
        draw.preset->pickEachProbability(draw.race, draw.random, draw.dropRate, picked);
        for (const RewardItem* item : picked) added |= addDrawn(draw, item, 1, RewardPickType::EachProb);
    }
    kept = std::move(picked);
    return added;
}

// For a row that has to give something. Its entries take turns when the first two have equal chances, else
// the first one comes, whoever it is for.
const RewardItem* pickOne(const Draw& draw) {
    const auto& items = draw.preset->items;
    const bool takeTurns = items.size() > 1 && items[0].prob == items[1].prob;
    return takeTurns ? draw.preset->pick(draw.random, draw.race) : &items[0];
}

void pickItems(const Draw& draw, int32_t totalCount, RewardPickType defaultPickType) {
    const RewardData& preset = *draw.preset;
    if (preset.items.empty()) return;
    const auto pick = [&] { return preset.pick(draw.random, draw.race); };
    switch (preset.pickType == RewardPickType::Undefined ? defaultPickType : preset.pickType) {
        case RewardPickType::EachProb:
            addEachByChance(draw, totalCount);
            break;
        case RewardPickType::EachProbMin1:
            if (!addEachByChance(draw, totalCount))
                addDrawn(draw, pickOne(draw), 1, RewardPickType::EachProb);
            break;
        case RewardPickType::PickOneForAll:
            addDrawn(draw, pick(), totalCount, RewardPickType::PickOneForAll);
            break;
        default:
            for (int32_t i = 0; i < totalCount; ++i) addDrawn(draw, pick(), 1, RewardPickType::EachProb);
    }
}

// --- Things ---

template <class Schema, class... Args>
Schema& append(Maybe<std::vector<std::shared_ptr<Schema>>>& list, Args&&... args) {
    return *list.edit().emplace_back(std::make_shared<Schema>(std::forward<Args>(args)...));
}

ItemSchema& appendItem(RewardInfo& target, const ItemData& data) {
    ItemSchema& item = append(target.items, Uid::genUnique(), 0);
    item.type = data.GetIdNum();
    return item;
}

void setFlags(ItemSchema& item, std::span<const ItemFlag> flags) {
    for (const ItemFlag flag : flags) item.SetFlag(flag);
}

// A lottery item needs no identification: it has its tier from the beginning.
void identifyGotcha(ItemSchema& item, const ItemData& data) {
    if (!item.GetFlag(ItemFlag::Gotcha, true) || !item.GetFlag(ItemFlag::Unidentified, true)) return;
    item.UnsetFlag(ItemFlag::Unidentified);
    const ItemTierProbByGotchaTable* const tiers = Data::ItemTierProbByGotchaTable();
    item.tier = tiers ? tiers->PickTier(data.reqLvMin, data.grade) : 0;
}

} // namespace

bool RewardInfoHelper::addRewardItem(RewardInfo& target, const RaceType& race, MersenneTwister& random,
                                     const RewardItem& item, int32_t period, float dropRate,
                                     std::span<const ItemFlag> parentFlags, RewardPickType nestedPickType,
                                     int32_t rewardCount) {
    return addDrawn({target, race, random, period, dropRate, parentFlags}, &item, rewardCount,
                    nestedPickType);
}

void RewardInfoHelper::pickRewardItemsFromPreset(RewardInfo& target, const RaceType& race,
                                                 MersenneTwister& random, const RewardData& preset,
                                                 int32_t totalCount, int32_t period,
                                                 RewardPickType defaultPickType, float dropRate,
                                                 std::span<const ItemFlag> parentFlags) {
    pickItems({target, race, random, period, dropRate, parentFlags, &preset}, totalCount, defaultPickType);
}

const ItemData* RewardInfoHelper::PickItem(std::span<const ItemData* const> items, std::string_view,
                                           MersenneTwister& random) {
    return items.empty() ? nullptr : items[random.Next(static_cast<int32_t>(items.size()))];
}

bool RewardInfoHelper::doAddItem(RewardInfo& target, const ItemData& data, int32_t count, uint8_t strengthen,
                                 uint8_t tier, int32_t period, OptionSlotNum optionSlotNum,
                                 std::span<const ItemFlag> parentFlags, std::span<const ItemFlag> flags,
                                 float flagProb) {
    if (data.disabled) return false;
    if (data.isStackable()) {
        const auto same = std::ranges::find(target.materials, data.GetIdNum(), &MaterialSchema::subId);
        if (same == target.materials.end()) {
            append(target.materials, 0, data.GetIdNum(), count);
        } else {
            (*same)->num = cappedSum((*same)->num, count);
        }
        return true;
    }
    for (int32_t i = 0; i < count; ++i) {
        ItemSchema& item = appendItem(target, data);
        item.strengthen = strengthen;
        item.tier = tier;
        item.optionSlotGrade = static_cast<uint8_t>(optionSlotNum);
        if (period != 0) item.periodEndTime = endOfPeriod(period);
        if (contains(flags, ItemFlag::Gotcha)) item.SetFlag(ItemFlag::Gotcha);
        if (drawFlags(flags, flagProb)) setFlags(item, flags);
        setFlags(item, parentFlags);
        identifyGotcha(item, data);
    }
    return true;
}

bool RewardInfoHelper::doAddItem(RewardInfo& target, ItemType itemType, int32_t count) {
    const ItemData* const data = Data::GetItemData(itemType);
    if (!data) return false;
    if (data->isStackable()) {
        append(target.materials, 0, data->GetIdNum(), count);
    } else {
        for (int32_t i = 0; i < count; ++i) appendItem(target, *data);
    }
    return true;
}

void RewardInfoHelper::doAddPet(RewardInfo& target, std::string_view petId, int32_t period) {
    PetSchema& pet = append(target.pets, Uid::genUnique(), 0, petId);
    if (period > 0) pet.periodEndTime = endOfPeriod(period);
}

void RewardInfoHelper::doAddVehicle(RewardInfo& target, std::string_view vehicleId, int32_t period) {
    VehicleSchema& vehicle = append(target.vehicles, Uid::genUnique(), 0, vehicleId);
    if (period > 0) vehicle.periodEndTime = endOfPeriod(period);
}

bool RewardInfoHelper::doAddSystemSupport(RewardInfo& target, std::string_view supportType,
                                          int32_t supportValue, SystemSupport::SrcType source) {
    const SystemSupport::SupportType type = SystemSupport::getSupportType(supportType);
    if (type == SystemSupport::SupportType::None) return false;
    if (supportValue == 0 && SystemSupport::IsSupportValueRequired(type)) return false;
    target.systemSupports.edit().push_back(
        {.curType = type, .supportValueInt = supportValue, .srcTargetType = source});
    return true;
}

void RewardInfoHelper::addRewardPoint(RewardInfo& target, const BonusInfo& bonusInfo, RewardType type,
                                      int64_t amount) {
    if (amount < 1) return;
    if (type == RewardType::Exp) {
        Logger::Error("Exp reward should be used by AddExpReward()");
        return;
    }
    if (type == RewardType::Gold && bonusInfo.goldDropBonus > 0) {
        amount += toInteger<int64_t>(bonusInfo.goldDropBonus * static_cast<float>(amount));
    }
    target.points.edit().Add(type, amount);
}

void RewardInfoHelper::addPointOrCrystal(RewardInfo& target, const BonusInfo& bonusInfo, RewardType type,
                                         int64_t amount, std::string_view storeId, Platform platform) {
    if (type == RewardType::Crystal) {
        target.SetCrystalReward(platform, amount, storeId);
    } else {
        addRewardPoint(target, bonusInfo, type, amount);
    }
}

void RewardInfoHelper::addRewardPoints(RewardInfo& target, MersenneTwister& random,
                                       const BonusInfo& bonusInfo, const RewardData& preset, float goldRate,
                                       int64_t& exp, float& expRate) {
    for (const RewardPoint& point : preset.points) {
        const int64_t amount = point.getValue(random);
        if (point.type == RewardType::Exp) {
            exp += amount;
            expRate += point.rate;
        } else if (point.type == RewardType::Gold) {
            const auto gold = toInteger<int64_t>(static_cast<float>(amount) * goldRate);
            addRewardPoint(target, bonusInfo, RewardType::Gold, gold);
        } else {
            addPointOrCrystal(target, bonusInfo, point.type, amount, preset.id);
        }
    }
}

void RewardInfoHelper::addExpReward(RewardInfo& target, const TeamInfo& teamInfo, int32_t monLevel,
                                    const BonusInfo&, bool isParty, int64_t exp, float expRate) {
    if (exp <= 0 && expRate <= 0) return;
    const auto& levels = Data::LoadedTable<LevelTable>();
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    const int32_t level = teamInfo.level();
    if (expRate > 0) {
        const auto required = static_cast<float>(levels.GetReqExp(curve, level, GradeType::None));
        exp += toInteger<int64_t>(required * expRate);
    }
    const float levelRate = isParty ? AbilityCalcParameter::calcExpRateByLevelForParty(level, monLevel)
                                    : AbilityCalcParameter::calcExpRateByLevel(level, monLevel);
    const auto gain = toInteger<int64_t>(levelRate * static_cast<float>(exp));
    GainExpInfo& result = target.exp.edit();
    result = levels.applyGainExp(curve, Data::GetMaxLevel(), level, teamInfo.team.exp, gain, GradeType::None);
    result.expRate = levelRate;
}

void RewardInfoHelper::renewExp(RewardInfo& target, const TeamInfo& teamInfo, float times) {
    const GainExpInfo before = *target.exp;
    if (before.gainExp <= 0) return;
    const int64_t more = toInteger<int64_t>((times - 1) * static_cast<float>(before.gainExp));
    GainExpInfo& result = target.exp.edit();
    result = Data::LoadedTable<LevelTable>().applyGainExp(
        Data::LoadedTable<GameParameters>().monsterExpTableId, Data::GetMaxLevel(), teamInfo.level(),
        teamInfo.team.exp, cappedSum(before.gainExp, more), GradeType::None);
    result.expRate = before.expRate;
}

bool RewardInfoHelper::isKnown(const RewardInfo& reward) {
    const auto areNamed = [](const auto& things) {
        return std::ranges::all_of(things, [](const auto& thing) { return thing->data() != nullptr; });
    };
    return areNamed(*reward.items) && areNamed(*reward.materials) && areNamed(*reward.pets) &&
           areNamed(*reward.vehicles);
}

} // namespace game
