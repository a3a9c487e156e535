/*
 * Turns store entries, rewards and points into the text that players see. BuildDescLines is the
 * full path for an entry: it takes the entry's own text or, without one, lets BuildAutoDescs list
 * what the purchase brings, and then fills in the numbers. BuildAutoDescs goes through
 * GetRewardDescs for rewards, which calls itself for rewards inside them and opens groups into
 * their members. The Convert functions give all those lines one look. Nothing is kept between
 * calls, but the result also depends on the player's class in Session.
 */
#include "client/texts/StoreDescTool.h"

#include "client/texts/IsForMe.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreData.h"

namespace game {

// --- Entries ---

std::string StoreDescTool::BuildName(const StoreData& data) {
    // Names may hold the same places for numbers as descriptions do.
    return ReplaceNum(data, textOf("storenames", data.id));
}
Text StoreDescTool::BuildDesc(const StoreData& data, bool returnNull) {
    return LocalStringMgr::getString("storedescs", data.id, returnNull);
}

std::vector<std::string> StoreDescTool::BuildDescLines(const StoreData& data) {
    // Asks for an absent result so that a missing text can be told from an empty one. Only a
    // missing text leads to the automatic lines; an entry whose text is there but empty shows
    // none.
    const Text desc = BuildDesc(data, true);
    std::vector<std::string> lines;
    if (desc.present()) {
        const auto own = split(desc.get(), '\n');
        lines.assign(own.begin(), own.end());
    } else {
        lines = BuildAutoDescs(data);
    }
    // Blank lines go, so a text cannot use them for spacing.
    std::erase(lines, "");
    // ReplaceNum takes its text by value, so each line can be moved in and replaced by the result.
    for (std::string& each : lines) each = ReplaceNum(data, std::move(each));
    return lines;
}

std::string StoreDescTool::ReplaceNum(const StoreData& data, std::string txt) {
    if (txt.find('{') == std::string::npos) return txt;
    // "{num}" means the number that matters for the kind of entry. With pointCount 500 and count1
    // 3 it becomes 500 in the Point category and 3 in the others, while "{count1}" is 3 in both.
    const int32_t main = data.category == StoreCategory::Point ? data.pointCount : data.count1;
    for (const auto& [place, number] : {std::pair("{num}", main),
                                        {"{pointcount}", data.pointCount},
                                        {"{count1}", data.count1},
                                        {"{count2}", data.count2}}) {
        txt = replaceAll(txt, place, GUIHelper::buildInt(number, true));
    }
    return txt;
}

// --- Points ---

std::string StoreDescTool::BuildPointName(RewardType type) {
    return textOf("pointnames", type);
}

std::string StoreDescTool::BuildPointText(RewardType type, int64_t val) {
    return textOf("pointtexts", type, {val});
}
std::string StoreDescTool::BuildGetPointText(RewardType type, int64_t val) {
    return textOf("getpointtexts", type, {val});
}

// --- What a purchase brings ---

std::string StoreDescTool::ConvertShopDesc(std::string_view text) {
    return format("<sprite=0><indent=19>{0}</indent=15>", text);
}
std::string StoreDescTool::ConvertItemText(const std::string& name, int32_t count) {
    return ConvertShopDesc(textOf("itemnametext", "count", {name, count}));
}
std::string StoreDescTool::ConvertPointText(const FormatArg& pointType, int64_t count) {
    return ConvertShopDesc(textOf("pointtexts", pointType, {count}));
}

namespace {

using Lines = std::vector<std::string>;

void add(Lines& lines, const Lines& more) {
    lines.insert(lines.end(), more.begin(), more.end());
}

void addThing(Lines& lines, const RewardItem& item) {
    using Type = RewardItem::Type;
    // Relies on the order of the enum: whatever stands from Gold to SkyLight is written as points,
    // so a type put between them becomes one too.
    if (item.type >= Type::Gold && item.type <= Type::SkyLight) {
        lines.push_back(StoreDescTool::ConvertPointText(item.type, item.min));
    } else if (item.type == Type::Item && item.itemData()) {
        // An item type without data gets no line. Groups and inner rewards fall through all cases
        // here and are left to GetRewardDescs.
        lines.push_back(StoreDescTool::ConvertItemText(ItemDescTool::BuildName(item.itemType), item.min));
    } else if (item.type == Type::Pet) {
        lines.push_back(StoreDescTool::ConvertItemText(PetDescTool::buildName(item.petId), item.min));
    } else if (item.type == Type::Vehicle) {
        lines.push_back(StoreDescTool::ConvertItemText(VehicleDescTool::buildName(item.vehicleId), item.min));
    }
}

// Adds a line for each member of the group: of things only those for the player's class, unless it is a
// present.
void addGroup(Lines& lines, const RewardItem& item, bool isPresent) {
    using Type = RewardItem::Type;
    // Shared by the three kinds of groups, whose rows differ in type but all have an id. A null
    // list, from a group that the table does not have, adds nothing. Members are written with a
    // count of 1.
    const auto addAll = [&](const auto* rows, const auto& nameOf) {
        if (!rows) return;
        for (const auto* row : *rows) lines.push_back(StoreDescTool::ConvertItemText(nameOf(row->id), 1));
    };
    if (item.type == Type::PetGroup) {
        addAll(Data::LoadedTable<PetTable>().getListsByGroup(item.group.get()), PetDescTool::buildName);
    } else if (item.type == Type::VehicleGroup) {
        addAll(Data::LoadedTable<VehicleTable>().getListsByGroup(item.group.get()),
               VehicleDescTool::buildName);
    } else if (item.type == Type::ItemGroup || item.type == Type::ItemGroupQuest ||
               item.type == Type::ItemGroupStore) {
        const auto& table = Data::LoadedTable<ItemTable>();
        // For a present the player's own class says nothing about who will get it, so items of all
        // classes are listed.
        const auto items = isPresent ? table.getItemsByGroup(item.group.get())
                                     : table.getItemsByGroupAndRace(item.group.get(), Session::raceType());
        addAll(&items.get(), [](ItemType type) { return ItemDescTool::BuildName(type); });
    }
}

} // namespace

std::vector<std::string> StoreDescTool::GetRewardDescs(std::string_view rewardId, int32_t groupDepth,
                                                       bool isPresent) {
    // An empty id, an unknown one and a depth of 3 or more all end here with no lines. Callers can
    // therefore pass an unused id as it is, and rewards that contain each other cannot recurse for
    // ever.
    const RewardData* const reward =
        rewardId.empty() || groupDepth >= 3 ? nullptr : Data::LoadedTable<RewardTable>().Get(rewardId);
    if (!reward) return {};
    Lines lines;
    for (const RewardPoint& point : reward->points) lines.push_back(ConvertPointText(point.type, point.min));
    for (const RewardItem& item : reward->items) {
        // Comes before the thing and its group, so a reward item that is not for this player
        // leaves out both.
        if (!isPresent && !isForMe(item)) continue;
        addThing(lines, item);
        if (item.group->empty()) continue;
        if (item.type == RewardItem::Type::Reward) {
            // The next one ends a step earlier.
            add(lines, GetRewardDescs(item.group.get(), ++groupDepth, isPresent));
        } else {
            addGroup(lines, item, isPresent);
        }
    }
    return lines;
}

// Lists the points first, then the rewards, then the single item. These do not exclude each other:
// an entry with all three gets lines for each.
std::vector<std::string> StoreDescTool::BuildAutoDescs(const StoreData& storeData) {
    Lines lines;
    if (storeData.pointType != RewardType::None)
        lines.push_back(ConvertPointText(storeData.pointType, storeData.pointCount));
    if (storeData.category == StoreCategory::Reward) {
        // Standing in the Gift menu is what makes an entry a present, even if it is in other menus
        // as well.
        const bool isPresent = std::ranges::count(storeData.menu, StoreMenuCategory::Gift) > 0;
        for (const Text& id : {storeData.rewardId1, storeData.rewardId2})
            add(lines, GetRewardDescs(id.get(), 0, isPresent));
    }
    if (storeData.itemType != ItemType::None)
        lines.push_back(ConvertItemText(ItemDescTool::BuildName(storeData.itemType), storeData.count1));
    return lines;
}

} // namespace game
