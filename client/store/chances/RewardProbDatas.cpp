/*
 * Turns an entry of the store, a reward row or a group into a flat list of what it can give, with
 * chances. Each Build runs a Builder over the rows; a Draw works out the chances within one row,
 * and these are multiplied by the chance of reaching that row. Some groups and nested rows with
 * one possible member are replaced by it; others stay a single element, whose GetGroup and
 * GroupPickType are what the last Build needs to list them. Elements refer to rows instead of
 * copying them, so the rows must outlive the list.
 */
#include "client/store/chances/RewardProbDatas.h"

#include <algorithm>
#include <span>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardGroupDescTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreData.h"

namespace game {

namespace {

using Type = RewardItem::Type;

bool IsGroupType(Type type) {
    // Relies on the order of the enumerators: all kinds of groups have to lie between these two.
    return type >= Type::ItemGroup && type <= Type::Reward;
}

// --- What is listed ---

class ProbElem_Point : public ProbElem {
public:
    ProbElem_Point(const RewardPoint& point, float prob) : ProbElem(prob), point_(point) {}

    std::string GetTitle() const override {
        // A range of 10 to 20 shows the count of 10, then ~ and 20; equal ends show just the
        // count.
        const std::string most = point_.max > point_.min ? "~" + GUIHelper::buildInt(point_.max, true) : "";
        return StoreDescTool::BuildPointName(point_.type) + " " + GUIHelper::buildCount(point_.min) + most;
    }
    void SetIcon(ItemIconWidget& icon) const override { icon.SetPoint(point_.type, 0); }

private:
    // A copy, unlike the rows below, because Build also passes a temporary point made from a store
    // entry.
    const RewardPoint point_;
};

std::string nameOf(const ItemData& item) {
    return ItemDescTool::BuildName(item.id, true);
}
std::string nameOf(const PetData& pet) {
    return PetDescTool::buildName(pet.id);
}
std::string nameOf(const VehicleData& vehicle) {
    return VehicleDescTool::buildName(vehicle.id);
}
void show(ItemIconWidget& icon, const ItemData& item) {
    icon.Set(item.id, false);
}
void show(ItemIconWidget& icon, const PetData& pet) {
    icon.Set(&pet);
}
void show(ItemIconWidget& icon, const VehicleData& vehicle) {
    icon.Set(&vehicle);
}

// A thing by its row, such as a member of a group.
template <class Row>
class ProbElem_Group : public ProbElem {
public:
    ProbElem_Group(const Row& row, int64_t count, float prob) : ProbElem(prob), row_(row), count_(count) {}

    std::string GetTitle() const override { return nameOf(row_); }
    void SetIcon(ItemIconWidget& icon) const override { show(icon, row_); }
    int64_t GetAmount() const override { return count_; }

private:
    // Refers to the row in its table, which has to stay loaded while the list is in use.
    const Row& row_;
    const int64_t count_;
};

// An entry of a reward row.
class ProbElem_RewardItem : public ProbElem {
public:
    ProbElem_RewardItem(const RewardData& row, const RewardItem& item, std::size_t place,
                        RewardPickType nestedPickType, float prob)
        : ProbElem(prob),
          row_(row),
          item_(item),
          place_(static_cast<int32_t>(place)),
          nestedPickType_(nestedPickType) {}

    std::string GetTitle() const override {
        switch (item_.type) {
            case Type::Item:
                return ItemDescTool::BuildName(item_.itemType, true);
            case Type::Pet:
                return PetDescTool::buildName(item_.petId);
            case Type::Vehicle:
                return VehicleDescTool::buildName(item_.vehicleId);
            case Type::SystemSupport:
                return textOf("systemsupportnames", item_.group);
            // The remaining types are groups, whose names come from a description and not from the
            // item itself.
            default:
                return groupTitle();
        }
    }
    void SetIcon(ItemIconWidget& icon) const override {
        if (item_.type == Type::Item) return icon.Set(item_.itemType, true);
        if (!IsGroupType(item_.type)) return icon.Set(item_);
        const RewardGroupDescData* const desc = description();
        const RewardData* const chest = item_.type == Type::Reward ? item_.rewardData() : nullptr;
        // The description's picture goes first, then the chest's own icon, then the plain box. The
        // chest is looked up just for nested reward rows.
        const TexturePath& picture = desc                                   ? desc->iconPath
                                     : chest && !chest->chestIcon.isEmpty() ? chest->chestIcon
                                                                            : unknown();
        icon.Set(picture, 0);
    }
    int64_t GetAmount() const override {
        const RewardGroupDescData* const desc = description();
        // A title with {count} already tells the number, so 1 is returned to keep it from being
        // told twice.
        const bool isSaid =
            desc && textOf(desc->titleCategory, desc->titleKey).find("{count}") != std::string::npos;
        return isSaid ? 1 : count();
    }
    // Null for an entry that cannot be listed any further.
    const RewardItem* GetGroup() const override { return IsGroupType(item_.type) ? &item_ : nullptr; }
    RewardPickType GroupPickType() const override { return nestedPickType_; }

private:
    static const TexturePath& unknown() {
        static const TexturePath picture("icons/rewards/Box");
        return picture;
    }
    // Looked up when it is shown, as only a few of the entries are.
    const RewardGroupDescData* description() const {
        // Entries that are not groups have no description, and neither has any entry while the
        // table is absent.
        const auto* const table = IsGroupType(item_.type) ? Data::GetTable<RewardGroupDescTable>() : nullptr;
        return table ? table->Get(row_, place_, item_) : nullptr;
    }
    std::string groupTitle() const {
        const RewardGroupDescData* const desc = description();
        // A group without a description has an empty title.
        if (!desc) return {};
        std::string title = textOf(desc->titleCategory, desc->titleKey);
        title = replaceAll(title, "{count}", GUIHelper::buildInt(count(), true));
        // The note about a limited period is added just where the language has a text for it.
        if (item_.period <= 0 || !LocalStringMgr::hasString("imgrewardboxnames", "hasperiod")) return title;
        return title + textOf("imgrewardboxnames", "hasperiod");
    }
    int64_t count() const {
        const RewardData* const points = item_.type == Type::Reward ? item_.rewardData() : nullptr;
        // A nested row with exactly one kind of points multiplies: 3 of a row that gives 100
        // points count as 300. Otherwise it is the entry's own minimum.
        return item_.min * (points && points->points.size() == 1 ? points->points[0].min : 1);
    }

    const RewardData& row_;
    const RewardItem& item_;
    const int32_t place_; // in the list, which descriptions can be about
    const RewardPickType nestedPickType_;
};

// --- Chances ---

// The chances of a row's entries, as the server draws them for a race. Where the row does not tell how, its
// source does: see RewardPickType.
class Draw {
public:
    Draw(const RewardData& row, RewardPickType ofSource, const RaceType& race)
        : isUndefined_(row.pickType == RewardPickType::Undefined),
          type_(isUndefined_ ? ofSource : row.pickType),
          size_(row.items.size()),
          race_(race) {
        for (const RewardItem& item : row.items) {
            // A row that does not tell its pick type also counts the weights of entries that
            // cannot come. With weights 1 and 3 and the second disabled, the first gets 1/4 there,
            // but the whole chance where the type is given. Negative weights count as 0.
            if (isUndefined_ || mayCome(item)) sum_ += std::max(item.prob, 0.0f);
        }
    }
    bool mayCome(const RewardItem& item) const { return item.CheckRaceType(race_) && !item.IsDisable(); }
    float chanceOf(const RewardItem& item) const {
        const bool isByWeight = type_ == RewardPickType::PickEach || type_ == RewardPickType::PickOneForAll;
        // Here each entry is drawn by itself, so its number is the chance, held between 0 and 1,
        // and a row need not add up to 1.
        if (!isByWeight) return std::clamp(item.prob, 0.0f, 1.0f);
        // By weight, an entry gets its share of the sum: weights 1 and 3 give 0.25 and 0.75.
        if (sum_ > 0) return std::max(item.prob, 0.0f) / sum_;
        // Without any weights, an undefined row shares evenly among all its entries, so 4 entries
        // get 0.25 each; a row that tells its type gives 0. This also avoids dividing by zero.
        return isUndefined_ ? 1 / static_cast<float>(size_) : 0;
    }
    // How rows are drawn to which its entries refer, unless they tell it themselves.
    RewardPickType nestedPickType() const {
        // Just PickOneForAll is handed down. Below any other type, rows that do not tell their own
        // are drawn entry by entry.
        return type_ == RewardPickType::PickOneForAll ? type_ : RewardPickType::EachProb;
    }

private:
    // Has to be declared before type_, whose initialiser reads it.
    const bool isUndefined_;
    const RewardPickType type_;
    const std::size_t size_;
    // Refers to the Builder's race, so a Draw must not outlive its Builder.
    const RaceType& race_;
    float sum_ = 0; // of the weights
};

// --- The list ---

class Builder {
public:
    ProbElems list;

    void addPoint(const RewardPoint& point, float chance) {
        list.push_back(std::make_unique<ProbElem_Point>(point, chance));
    }
    template <class Row>
    void addThing(const Row& row, int64_t count, float chance) {
        list.push_back(std::make_unique<ProbElem_Group<Row>>(row, count, chance));
    }

    // Adds a row of rewards. If its only entry is a group, the members of the group are listed instead.
    void AddRewardData(const RewardData& row, RewardPickType ofSource) {
        const RewardItem* const only = row.items.size() == 1 ? &row.items[0] : nullptr;
        if (!only || !IsGroupType(only->type)) return addEntries(row, ofSource, 1);
        // Points of the row are given in any case, hence the chance of 1.
        for (const RewardPoint& point : row.points) addPoint(point, 1);
        const Draw draw(row, ofSource, race_);
        // The chance of the entry is passed on and split: 0.3 for a group of 3 members gives each
        // 0.1. If the entry cannot come for this race, just the points are listed.
        if (draw.mayCome(*only))
            AddRewardList(only->group.get(), only->type, draw.nestedPickType(), draw.chanceOf(*only));
    }

    void AddRewardList(std::string_view group, Type type, RewardPickType ofSource, float chance) {
        if (type == Type::Reward) {
            const RewardData* const row = rewardOf(group);
            // A nested row is listed by its entries as they are. An unknown id adds nothing.
            if (row) addEntries(*row, ofSource, chance);
            return;
        }
        visit(group, type, [&](const auto& members) {
            // Members are equally likely, so the group's chance is divided by their number.
            for (const auto* each : members) addThing(*each, 1, chance / static_cast<float>(members.size()));
        });
    }

    static const RewardData* rewardOf(std::string_view id) {
        // An empty id counts as no reward and does not reach the table.
        const RewardTable* const table = id.empty() ? nullptr : Data::RewardTable();
        return table ? table->Get(id) : nullptr;
    }

private:
    void addEntries(const RewardData& row, RewardPickType ofSource, float chance) {
        for (const RewardPoint& point : row.points) addPoint(point, chance);
        const Draw draw(row, ofSource, race_);
        // Each entry adds at most one element, so this is room enough.
        list.reserve(list.size() + row.items.size());
        for (const RewardItem& item : row.items) {
            // Chances along the path multiply: a row reached with 0.5 and an entry drawn with 0.4
            // give 0.2.
            if (draw.mayCome(item)) AddElem(row, item, draw.nestedPickType(), chance * draw.chanceOf(item));
        }
    }

    // Adds an entry. A group with a single member is shown as that member.
    void AddElem(const RewardData& row, const RewardItem& item, RewardPickType nestedPickType, float chance) {
        if (item.type == Type::Reward && addOnlyEntry(item, nestedPickType, chance)) return;
        // Stays false for an empty group too, as visit then makes no call, and the entry is added
        // as a group.
        bool isAdded = false;
        if (IsGroupType(item.type) && item.type != Type::Reward) {
            visit(item.group.get(), item.type, [&](const auto& members) {
                isAdded = members.size() == 1;
                // The group's own minimum becomes the count, and the chance stays whole as there
                // is nobody to share it with.
                if (isAdded) addThing(*members.front(), item.min, chance);
            });
        }
        if (!isAdded) addPlain(row, item, nestedPickType, chance);
    }
    bool addOnlyEntry(const RewardItem& item, RewardPickType ofSource, float chance) {
        const RewardData* const nested = item.rewardData();
        // A nested row that also gives points stays a group, as showing its one entry alone would
        // hide them.
        if (!nested || !nested->points.empty()) return false;
        const Draw draw(*nested, ofSource, race_);
        const auto mayCome = [&](const RewardItem& each) { return draw.mayCome(each); };
        // Counts just what can come for this race, so a row of three with two for other races is
        // still replaced by the third.
        if (std::ranges::count_if(nested->items, mayCome) != 1) return false;
        const RewardItem& only = *std::ranges::find_if(nested->items, mayCome);
        // Replaced one level deep: if that entry is a group itself, it is added as a group. It
        // goes with the nested row, the one its description is looked up by.
        addPlain(*nested, only, draw.nestedPickType(), chance * draw.chanceOf(only));
        return true;
    }
    void addPlain(const RewardData& row, const RewardItem& item, RewardPickType nestedPickType,
                  float chance) {
        // The size before adding is the element's place in the whole list, points included: after
        // one point, the first entry has place 1.
        list.push_back(std::make_unique<ProbElem_RewardItem>(row, item, list.size(), nestedPickType, chance));
    }

    // Calls `use` with the rows that the group can give. Not called for an empty group.
    template <class Use>
    void visit(std::string_view group, Type type, const Use& use) const {
        // Generic, as it takes the tables' lists as well as the span below.
        const auto take = [&](const auto* members) {
            if (members && !members->empty()) use(*members);
        };
        if (type == Type::PetGroup) return take(Data::LoadedTable<PetTable>().getListsByGroup(group));
        if (type == Type::VehicleGroup) return take(Data::LoadedTable<VehicleTable>().getListsByGroup(group));
        const auto& items = Data::LoadedTable<ItemTable>();
        const auto members = type == Type::ItemGroup ? items.getItemsByGroup(group)
                                                     : items.getItemsByGroupAndRace(group, race_);
        const std::span all(members.get());
        // A quest group gives just the last of its items. With 5 items it has one member, so
        // AddElem shows that item directly.
        const std::span given = type == Type::ItemGroupQuest && !all.empty() ? all.last(1) : all;
        take(&given);
    }

    // Read once, so that a whole list is built for the same race.
    const RaceType race_ = Session::raceType();
};

} // namespace

ProbElems RewardProbListBuilder::Build(const StoreData& entry) {
    Builder builder;
    // The same amount as both ends, so the title shows no range.
    if (entry.pointType != RewardType::None)
        builder.addPoint({entry.pointType, entry.pointCount, entry.pointCount}, 1);
    const RewardData* const reward = Builder::rewardOf(entry.rewardId1.get());
    const ItemData* const item = Data::GetItemData(entry.itemType);
    // A reward goes before the item: the item is listed just if no reward row is found, and not if
    // it is disabled.
    if (reward) {
        builder.AddRewardData(*reward, RewardPickType::PickEach);
    } else if (item && !item->disabled) {
        builder.addThing(*item, entry.count1, 1);
    }
    // A member is not moved on return by itself, and a list of unique pointers cannot be copied.
    return std::move(builder.list);
}

ProbElems RewardProbListBuilder::Build(const RewardData& box) {
    Builder builder;
    // A box that does not tell its pick type is drawn entry by entry, whereas one from the store
    // is drawn by weight.
    builder.AddRewardData(box, RewardPickType::EachProb);
    return std::move(builder.list);
}

ProbElems RewardProbListBuilder::Build(std::string_view group, RewardItem::Type type,
                                       RewardPickType ofSource) {
    Builder builder;
    const bool isReward = type == RewardItem::Type::Reward;
    const RewardData* const row = isReward ? Builder::rewardOf(group) : nullptr;
    // A row that is found goes through AddRewardData, so a single group in it is listed by its
    // members. An unknown reward id ends in an empty list.
    row ? builder.AddRewardData(*row, ofSource) : builder.AddRewardList(group, type, ofSource, 1);
    return std::move(builder.list);
}

} // namespace game
