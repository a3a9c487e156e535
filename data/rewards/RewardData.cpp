/*
 * Reads reward rows from CSV lines, picks entries from them at random and checks what they refer
 * to. Set takes the first line of a row, with its points and plain items, and Add appends what a
 * further line holds; both leave the cells that entries share to readEntry. The picking methods
 * return pointers into items, so these stay valid only while that list is unchanged. isHaveProb
 * also follows entries that refer to other rows, whereas checkError looks only at whether the
 * referred row exists.
 */
#include "data/rewards/RewardData.h"

#include <algorithm>

#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardItemGoods.h"
#include "data/rewards/RewardTypeUtil.h"
#include "data/rewards/SystemSupport.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// A whole number up to 255 is a strengthen level, any other text names the chances of the levels.
void readStrengthen(CSVLineReader& reader, RewardItem& item) {
    const Text text = reader.ParseString();
    if (!tryParse(text, item.strengthen)) item.probId = text;
}

// The eleven cells that follow what the entry gives.
void readEntry(CSVLineReader& reader, int32_t defaultCount, RewardItem& item) {
    item.prob = reader.ParseFloat();
    // LastValue is the cell read just before, so this has to follow the chance at once. It tells
    // an empty cell from a written 0, which prob alone cannot.
    item.lacksChance = reader.LastValue().empty();
    item.min = reader.ParseInt(defaultCount);
    item.max = reader.ParseInt(defaultCount);
    readStrengthen(reader, item);
    item.period = reader.ParseInt();
    // One of the eleven cells is passed over here. Without this the flags and all that follows
    // would be read one cell too early.
    reader.Next();
    item.flags = reader.ParseEnumList<ItemFlag>();
    item.flagProb = reader.ParseFloat();
    item.flagMin = reader.ParseInt();
    item.flagMax = reader.ParseInt();
    item.raceTypes = reader.ParseRaceList();
}

// Each branch takes exactly one cell, so readEntry starts at the chance whatever the type.
void readTarget(CSVLineReader& reader, RewardItem& item) {
    switch (item.type) {
        case RewardItem::Type::Item:
            item.itemType = reader.ParseEnum(ItemType::None);
            break;
        case RewardItem::Type::Pet:
            item.petId = reader.ParseString();
            break;
        case RewardItem::Type::Vehicle:
            item.vehicleId = reader.ParseString();
            break;
        default:
            item.group = reader.ParseString();
    }
}

// A rate fills only rate, and a fixed amount becomes a range with equal ends. writePoint tells the
// two apart by rate being above 0.
void addExp(const Amount& exp, std::vector<RewardPoint>& points) {
    if (exp.val == 0) return;
    if (exp.type == Amount::Type::RATE) {
        points.push_back({.type = RewardType::Exp, .rate = exp.val});
    } else {
        const int64_t amount = toInteger<int64_t>(exp.val);
        points.push_back({RewardType::Exp, amount, amount});
    }
}

void addPoints(RewardType type, int64_t min, int64_t max, std::vector<RewardPoint>& points) {
    // A minimum below 1 gives no points, even with a maximum: 0 and 50 add nothing. A maximum
    // below the minimum is raised to it, so 100 and 0 give exactly 100.
    if (min >= 1) points.push_back({type, min, std::max(min, max)});
}

// An item named directly does not count while it is disabled. For the other types it is enough
// that the entry leads to some item.
bool givesItems(const RewardItem& item) {
    if (item.type != RewardItem::Type::Item) return !RewardItemGoods::items(item).empty();
    const ItemData* const data = item.itemData();
    return data && !data->disabled;
}

// What has to know the name that the entry gives. Entries of points give none.
std::string_view tableOf(const RewardItem& item) {
    switch (item.type) {
        case RewardItem::Type::Item:
        case RewardItem::Type::ItemGroup:
        case RewardItem::Type::ItemGroupQuest:
        case RewardItem::Type::ItemGroupStore:
            return "ItemTable";
        case RewardItem::Type::Pet:
        case RewardItem::Type::PetGroup:
            return "PetTable";
        case RewardItem::Type::Vehicle:
        case RewardItem::Type::VehicleGroup:
            return "VehicleTable";
        case RewardItem::Type::Reward:
            return "RewardTable";
        case RewardItem::Type::SystemSupport:
            return "SystemSupport";
        default:
            return {};
    }
}

std::string nameIn(const RewardItem& item) {
    switch (item.type) {
        case RewardItem::Type::Item:
            return toText(item.itemType);
        case RewardItem::Type::Pet:
            return item.petId;
        case RewardItem::Type::Vehicle:
            return item.vehicleId;
        default:
            return item.group;
    }
}

bool isKnown(const RewardItem& item) {
    switch (item.type) {
        case RewardItem::Type::Reward:
            return item.rewardData();
        case RewardItem::Type::SystemSupport:
            return SystemSupport::getSupportType(item.group) != SystemSupport::SupportType::None;
        default:
            // The entry is known as soon as one of the three lookups finds something, whichever
            // table its type belongs to.
            return !RewardItemGoods::items(item).empty() || !RewardItemGoods::pets(item).empty() ||
                   !RewardItemGoods::vehicles(item).empty();
    }
}

} // namespace

bool RewardData::Set(CSVLineReader& reader) {
    id = reader.Next();
    if (id.empty()) return false;
    chestIcon = reader.ParseTexture();
    addExp(reader.ParseAmount(), points);
    const int64_t topaz = reader.ParseLong();
    addPoints(RewardType::Topaz, topaz, topaz, points);
    // Read into a variable first, because C++ does not fix the order in which the arguments of a
    // call are evaluated and the maximum is in the next cell.
    const int64_t minGold = reader.ParseLong();
    addPoints(RewardType::Gold, minGold, reader.ParseLong(), points);
    questScrollRewardId = reader.ParseString();
    questScrollProb = reader.ParseFloat();
    pickType = reader.ParseEnum(RewardPickType::Undefined);
    while (true) {
        RewardItem item;
        item.type = RewardItem::Type::Item;
        item.itemType = reader.ParseEnum(ItemType::None);
        // The end of the line is told by the empty cell, not by ItemType::None.
        if (reader.LastValue().empty()) return true;
        // Here an empty count is 0, while Add takes 1.
        readEntry(reader, 0, item);
        items.push_back(std::move(item));
    }
}

void RewardData::Add(CSVLineReader& reader) {
    // The first cell is passed over, as the id was set by the first line of the row.
    reader.Next();
    while (true) {
        RewardItem item;
        item.type = reader.ParseEnum(RewardItem::Type::None);
        if (reader.LastValue().empty()) return;
        const RewardType point = RewardTypeUtil::Convert(item.type);
        if (point != RewardType::None) {
            // These two cells are where other entries have their name and chance. Skipping them
            // brings the reader to the minimum and maximum, and nothing after these is read from
            // the line.
            reader.Next();
            reader.Next();
            const int64_t min = reader.ParseLong(1);
            // Braces evaluate from left to right, and min is already read, so the maximum comes
            // from the next cell.
            points.push_back({point, min, reader.ParseLong(1)});
            return;
        }
        readTarget(reader, item);
        readEntry(reader, 1, item);
        items.push_back(std::move(item));
    }
}

void RewardData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("chestIcon", chestIcon);
    s.sync("points", points);
    s.sync("items", items);
    s.sync("questScrollRewardId", questScrollRewardId);
    s.sync("questScrollProb", questScrollProb);
    s.syncenum("pickType", pickType);
}

const RewardItem* RewardData::pick(MersenneTwister& random, const RaceType& raceType) const {
    // Entries that are locked or not for the class weigh 0, and a negative chance is raised to 0
    // so that it cannot lower the sum.
    const auto weightOf = [&](const RewardItem& item) {
        return item.IsDisable() || !item.CheckRaceType(raceType) ? 0 : std::max(item.prob, 0.0f);
    };
    float sum = 0;
    for (const RewardItem& item : items) sum += weightOf(item);
    // The draw is scaled by the sum, so the chances need not add up to 1: weights of 3 and 1 give
    // shares of 75% and 25%. The number is drawn even if the sum is 0, which keeps the use of the
    // generator at one draw for each call.
    return RandomSelector::elementAt(random.NextFloat() * sum, items, weightOf);
}

void RewardData::pickEachProbability(const RaceType& raceType, MersenneTwister& random, float dropRate,
                                     std::vector<const RewardItem*>& picked) const {
    for (const RewardItem& item : items) {
        // The class is checked first, so an entry that it cannot get uses up no random number. A
        // chance of 0.2 with a dropRate of 1.5 is tried as 0.3. Entries are added behind what
        // picked already holds.
        if (item.CheckRaceType(raceType) && random.hits(item.prob * dropRate)) picked.push_back(&item);
    }
}

bool RewardData::isHaveProb() const {
    std::vector<const RewardData*> rows = {this}; // each once, however they refer to each other
    // rows grows while it is walked, so it is indexed: push_back may move its contents and would
    // invalidate an iterator. Two rows that refer to each other end the walk after both have been
    // seen.
    for (std::size_t i = 0; i < rows.size(); ++i) {
        for (const RewardItem& item : rows[i]->items) {
            if (item.prob < 1 && givesItems(item)) return true;
            if (item.type != RewardItem::Type::Reward) continue;
            const RewardData* const referred = item.rewardData();
            if (!referred) {
                // A missing row is logged and passed over, so the answer rests on the rows that
                // are there.
                Logger::Error(format("refReward is null rewardId:{0}  ref:{1}", rows[i]->id, item.group));
            } else if (std::ranges::find(rows, referred) == rows.end()) {
                rows.push_back(referred);
            }
        }
    }
    return false;
}

bool RewardData::checkError() const {
    bool valid = true;
    // Points alone are enough for a row to give something; otherwise one known entry is needed.
    bool givesNothing = points.empty();
    for (const RewardItem& item : items) {
        const std::string_view table = tableOf(item);
        // Entries of points name nothing that could be missing. They do not count as a gift here
        // either, since Add puts points into points and not into items.
        if (table.empty()) continue;
        if (isKnown(item)) {
            givesNothing = false;
        } else {
            Logger::Warning(format("{0} {1} {2} is not found in {3}", id, item.type, nameIn(item), table));
            valid = false;
        }
    }
    if (!givesNothing) return valid;
    if (id == "Weapon_101_up") return true; // the one row that may
    Logger::Warning(id + " is EMPTY! " + JsonSerialize::serializeToJson(items, false, true, true));
    // Being empty only warns. The result is false only if an entry names something unknown, so a
    // row without points and entries still returns true.
    return valid;
}

void RewardData::writePoint(CSVWriter& writer, RewardType type, bool range) const {
    const auto point = std::ranges::find(points, type, &RewardPoint::type);
    // A missing kind leaves its cells empty, so that the cells after it stay in their columns.
    if (point == points.end()) return writer.AddComma(range ? 2 : 1);
    // A rate is written as a single amount, whatever range says. Only the first point of the kind
    // is looked at.
    if (point->rate > 0) return writer.ParseAmount(Amount::Rate(point->rate));
    writer.ParseLong(point->min);
    if (range) writer.ParseLong(point->max);
}

} // namespace game
