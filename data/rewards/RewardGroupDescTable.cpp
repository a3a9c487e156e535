/*
 * Finds the description that fits an entry of a reward, by running the filters of each description
 * against what the entry can give. Get offers the ids and the index to a CheckSyncFilter, then
 * Filter adds the items, pets or vehicles and goes on through the rows that the entry refers to.
 * The filter takes the place of a synchronizer, so the sync methods of those rows hand it their
 * fields by name.
 */
#include "data/rewards/RewardGroupDescTable.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "data/csv/CSVLineReader.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/rewards/RewardData.h"
#include "data/rewards/RewardItemGoods.h"
#include "sync/CheckSyncFilter.h"

namespace game {

namespace {

template <class Row>
void testRows(std::string_view kind, const std::vector<const Row*>& rows, CheckSyncFilter& filter) {
    // The kind is offered before the rows, and also when there are none.
    filter.DoFilter("type", kind);
    // sync is not const because it can also read into a row, hence the cast.
    for (const Row* row : rows) const_cast<Row*>(row)->sync(filter); // which only looks at it
}

void testGoods(const RewardItem& entry, CheckSyncFilter& filter) {
    using enum RewardItem::Type;
    switch (entry.type) {
        case Item:
        case ItemGroup:
        case ItemGroupQuest:
        case ItemGroupStore:
            return testRows("item", RewardItemGoods::items(entry), filter);
        case Pet:
        case PetGroup:
            return testRows("pet", RewardItemGoods::pets(entry), filter);
        case Vehicle:
        case VehicleGroup:
            return testRows("vehicle", RewardItemGoods::vehicles(entry), filter);
        // References to other rows give nothing by themselves: Filter follows them and tests the
        // entries found there.
        default:
            return;
    }
}

} // namespace

bool RewardGroupDescData::Set(CSVLineReader& reader) {
    titleKey = reader.Next();
    if (titleKey.empty()) return false;
    titleCategory = reader.ParseString();
    iconPath = reader.ParseTexture();
    // Pairs of key and value follow until the first empty key. The key is kept in its own string,
    // as reading the value moves the reader on. A key that comes twice keeps its later value.
    for (std::string key(reader.Next()); !key.empty(); key = reader.Next()) {
        filters[key] = reader.ParseString();
    }
    return true;
}

void RewardGroupDescData::sync(ISynchronizer& s) {
    s.sync("titleKey", titleKey);
    s.sync("titleCategory", titleCategory);
    s.sync("iconPath", iconPath);
    // The count goes ahead of the pairs, since a reader has to know how many to expect.
    auto count = static_cast<int32_t>(filters.size());
    s.sync("count", count);
    // Key and value are taken as copies, which gives sync something to write into, as the keys of
    // a map are const. Both directions use this one function, so they cannot differ in names or
    // order.
    const auto syncFilter = [&](std::string key, Text value) {
        s.sync("key", key);
        s.sync("val", value);
        if (s.reading()) filters[key] = value;
    };
    if (s.reading()) {
        filters.clear();
        for (int32_t i = 0; i < count; ++i) syncFilter({}, {});
    } else {
        for (const auto& [key, value] : filters) syncFilter(key, value);
    }
}

const RewardGroupDescData* RewardGroupDescTable::Get(const RewardData& rewardData, int32_t rewardItemIndex,
                                                     const RewardItem& item) const {
    for (const RewardGroupDescData* desc : GetAll()) {
        // Each description needs a filter of its own, made from its own conditions, so that the
        // outcome of one does not carry over to the next.
        CheckSyncFilter filter(desc->filters);
        filter.DoFilter("rewardid", rewardData.id);
        filter.DoFilter("rewarditem.group", item.group);
        filter.DoFilter("index", rewardItemIndex);
        Filter(item, filter);
        // The first description that is not filtered out wins, so where several fit the order of
        // the table decides.
        if (!filter.Filtered()) return desc;
    }
    return nullptr;
}

void RewardGroupDescTable::Filter(const RewardItem& rewardItem, CheckSyncFilter& filter) {
    testGoods(rewardItem, filter);
    std::vector<const RewardData*> rows; // each once, however they refer to each other
    const auto follow = [&](const RewardItem& entry) {
        // Any entry that is not a reference, or whose row is missing, gives null and adds nothing
        // to rows.
        const RewardData* const row = entry.type == RewardItem::Type::Reward ? entry.rewardData() : nullptr;
        if (row && std::ranges::find(rows, row) == rows.end()) rows.push_back(row);
    };
    follow(rewardItem);
    // The walk ends between two rows once the filter reports Filtered, as Get passes over such a
    // description. rows grows in the loop and is therefore indexed.
    for (std::size_t i = 0; i < rows.size() && !filter.Filtered(); ++i) {
        for (const RewardItem& entry : rows[i]->items) {
            testGoods(entry, filter);
            follow(entry);
        }
        // Kinds of points are offered under the same name as the item, pet and vehicle kinds in
        // testRows, so a single type condition covers both.
        for (const RewardPoint& point : rows[i]->points) filter.DoFilter("type", point.type);
    }
}

} // namespace game
