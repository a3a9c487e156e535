/*
 * Builds the texts about items, from names and rewards to descriptions and effect times, and finds
 * their icons. Most methods first look up the item's row and fall back to something plainer when
 * there is none. Names start from BuildName; tier, strengthening, count and colour are added
 * around it. Build puts the name and the description of one item on labels.
 */
#include "client/texts/ItemDescTool.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/items/models/ItemModelTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

// --- Names ---

static std::string colored(const ItemData& row, std::string_view name) {
    const auto* const table = Data::GetTable<ItemUpgradeTable>();
    const Text color = table ? table->GetItemColorString(row.grade) : Text();
    return format("<color=#{0}>{1}</color>", color, name);
}

std::string ItemDescTool::BuildName(ItemType itemType, bool hasColor) {
    return BuildName(itemType, hasColor, false);
}
// An item without a row is shown as the text of its type, without colour, since the grade is known
// from the row. returnNull is handed on to the text lookup and has no effect on that fallback.
Text ItemDescTool::BuildName(ItemType itemType, bool hasColor, bool returnNull) {
    const ItemData* const row = Data::GetItemData(itemType);
    if (!row) return toText(itemType);
    const Text name = LocalStringMgr::getString("itemnames", row->strId, returnNull);
    return hasColor ? Text(colored(*row, name)) : name;
}
// The flag has no say here: a name asked for by number comes with its colour.
std::string ItemDescTool::BuildName(int32_t itemType, bool) {
    return BuildName(ItemType{itemType}, true);
}
// Takes the text key itself and needs no row, so there is no grade to colour by and the flag is
// ignored.
std::string ItemDescTool::BuildName(std::string_view itemType, bool) {
    return textOf("itemnames", itemType);
}

static std::string strengthened(const std::string& name, int32_t strengthen) {
    return textOf("itemstatus", "namewithstrengthen", {name, strengthen});
}

// Works from the inside out: the tier goes in front of the name, strengthening is put around both,
// and the colour encloses it all. A changed order would leave parts outside the colour.
std::string ItemDescTool::BuildNameWithStrengthen(const ItemSchemaBase& item) {
    const ItemData* const row = item.data();
    if (!row) return BuildName(ItemType{item.type});
    std::string name = BuildName(row->id);
    if (item.tier != 0) name = GUIHelper::getTierString(item.tier) + textOf("itemtiers", item.tier) + name;
    return colored(*row, item.strengthen == 0 ? name : strengthened(name, item.strengthen));
}
std::string ItemDescTool::BuildNameWithStrengthen(ItemType itemType, int32_t strengthen) {
    const std::string name = BuildName(itemType);
    const ItemData* const row = Data::GetItemData(itemType);
    // Below 1, or without a row, the result of BuildName is returned without passing through
    // strengthened or colored.
    return strengthen < 1 || !row ? name : colored(*row, strengthened(name, strengthen));
}

std::string ItemDescTool::BuildItemNameWithCount(ItemType itemType, int32_t count) {
    return format(textOf("itemnametext", "count"), BuildName(itemType, true), count);
}
std::string ItemDescTool::BuildRewardDesc(ItemType itemType, int32_t min, int32_t max) {
    // Up to one piece uses the text without a number, 3 and 3 the one with a single number, 1 and
    // 3 the one with both ends. The three texts get the same arguments, so each can pick what it
    // needs.
    const char* const key = min <= 1 && max <= 1 ? "single" : min == max ? "multi" : "range";
    return format(textOf("itemnametext", key), BuildName(itemType, true), min, max);
}

// --- What they are ---

std::string ItemDescTool::BuildType(ItemType itemType) {
    const ItemData* const row = Data::GetItemData(itemType);
    return row ? textOf("itemtypes", row->kindType) : BuildName(itemType);
}
std::string ItemDescTool::BuildKind(ItemKindType kind) {
    return textOf("itemkinds", kind);
}

static std::string descriptionOf(const ItemData& row) {
    // None and MaxCount bound the real kinds and aren't kinds themselves, so they and anything
    // outside them have no description.
    if (row.kindType <= ItemKindType::None || row.kindType >= ItemKindType::MaxCount) return "";
    switch (row.kindType) {
        case ItemKindType::Costume:
        case ItemKindType::MoreTimeDeongeon:
            return "";
        case ItemKindType::Treasure:
            return "code.itemdesctool.cs.4"; // the key of their text
        case ItemKindType::FatiguePotion:
            // The amount of exp is written into this text, so it can't be taken as it stands like
            // those in the default case.
            return textOf("itemdesc", row.strId, {row.exp.ToString2(0)});
        default:
            return LocalStringMgr::getString("itemdesc", row.strId, true);
    }
}
std::string ItemDescTool::BuildDesc(ItemType itemType, bool) {
    const ItemData* const row = Data::GetItemData(itemType);
    std::string text = row ? descriptionOf(*row) : "";
    // Drops the line breaks at the end and keeps those within. For "ab\n" the last other character
    // is at 1, so erasing starts at 2. If there is no other character, npos + 1 wraps to 0 and the
    // whole text goes, which also holds for an empty one.
    text.erase(text.find_last_not_of("\r\n") + 1);
    return text;
}

std::string ItemDescTool::BuildOption(int32_t opt) {
    return textOf("itemoptions", opt);
}
std::string ItemDescTool::BuildGradeName(GradeType msgGrade) {
    return toText(msgGrade);
}
std::string ItemDescTool::BuildAffectLifeTime(ItemType itemType) {
    const ItemData* const row = Data::GetItemData(itemType);
    const auto* const table = Data::GetTable<ItemSkillTable>();
    // itemSkill must be above 0 to name an effect. A missing row, table or effect leads to null
    // and so to an empty text.
    const ItemSkillData* const effect =
        row && row->itemSkill > 0 && table ? table->Get(row->itemSkill) : nullptr;
    return effect ? TimeStringUtil::GetTimeString(effect->duration, "plain") : "";
}

std::string ItemDescTool::BuildTicketRemainPerDay(int32_t remainCountForToday, int32_t totalCountPerDay) {
    return textOf("itemnametext", "ticketremainperday", {remainCountForToday, totalCountPerDay});
}
std::string ItemDescTool::BuildFatiguePotionRemainPerDay(int32_t remainCountForToday,
                                                         int32_t totalCountPerDay) {
    return textOf("itemnametext", "fatiguepotionremainperday", {remainCountForToday, totalCountPerDay});
}

void ItemDescTool::Build(int32_t itemType, Label* name, Label* desc) {
    GUIHelper::setText(name, BuildName(itemType, true));
    GUIHelper::setText(desc, BuildDesc(itemType));
}

// --- Icons ---

const Maybe<std::pair<TexturePath, TexturePath>>& ItemDescTool::getIcon(const ItemData* itemData) {
    // Static because a reference to it is returned, which has to stay valid after the call.
    static const Maybe<std::pair<TexturePath, TexturePath>> none;
    return itemData ? getIcon(*itemData, raceType) : none;
}

const Maybe<std::pair<TexturePath, TexturePath>>& ItemDescTool::getIcon(const ItemData& item,
                                                                        const RaceType& race) {
    const auto& infos = item.equipInfos();
    // Passing null picks the overload for pointers, which returns its empty value without coming
    // back here.
    if (infos.empty()) return getIcon(nullptr);
    const auto own = std::ranges::find_if(
        infos, [&](const ItemEquipInfo& each) { return each.icon.present() && each.isWornBy(race); });
    // Prefers the entry that has an icon and is worn by the race. Otherwise the first entry is
    // used, whose icon may be absent, so callers must check.
    return (own == infos.end() ? infos.begin() : own)->icon;
}

} // namespace game
