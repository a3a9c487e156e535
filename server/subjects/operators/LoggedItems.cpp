/*
 * Writes an item as one line of words and reads such a line back into an element of a mail. nameOf
 * puts the name first, and the parts follow; read splits the line at blanks and hands the parts to
 * readPart, which takes them in whatever order they come. A part that cannot be read makes the
 * whole result empty, so no item comes back with less than its line says. namesIn joins such names
 * for a reward.
 */
#include "server/subjects/operators/LoggedItems.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemTierTable.h"
#include "data/items/ItemData.h"
#include "data/items/options/ItemOptionListTable.h"
#include "records/mail/MailRewardItem.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

constexpr int32_t mostSlots = ItemSchemaBase::MaxTotalSlotCount;
constexpr int32_t longestRent = 100'000; // days

std::string optionsOf(const ItemSchemaBase& item) {
    std::string options;
    // Counts down with each option that is not 0, so the loop ends after the last one. Empty slots
    // before it are written, to keep the places: 11, none and 41 become "options 11/0/41".
    int32_t left = item.getCurOptionCount();
    for (int32_t slot = 0; left > 0 && slot < mostSlots; ++slot) {
        options += (slot == 0 ? " options " : "/") + toText(item.GetOption(slot));
        if (item.GetOption(slot) != 0) --left;
    }
    return options;
}

bool readOptions(std::string_view text, MailRewardItem& element) {
    Text* const places[mostSlots] = {&element.option0, &element.option1, &element.option2, &element.option3};
    const auto options = split(text, '/');
    // More ids than places would run over the end of the array.
    if (options.size() > mostSlots) return false;
    for (std::size_t slot = 0; slot < options.size(); ++slot) {
        int32_t id = 0;
        // 0 stands for an empty slot and needs no row in the table. Places filled before a bad id
        // do not matter, since read drops the element then.
        if (!tryParse(options[slot], id) || (id != 0 && !Data::ItemOptionListTable()->Get(id))) return false;
        *places[slot] = toText(id);
    }
    return true;
}

// What he cannot sell, and what he has for some days only, comes back as that.
std::string boundsOf(const ItemSchemaBase& item) {
    const bool isBound = item.GetFlag(ItemFlag::Belong, true) || item.GetFlag(ItemFlag::NoTrade, true);
    const std::string bounds = isBound ? " bound" : "";
    if (!IPeriodItemUtil::hasPeriod(item)) return bounds;
    const int64_t left = int64_t{item.periodEndTime} - TimeUtil::GetCurrentUSec();
    // A day that has begun counts as a whole one: one second left gives 1, exactly one day gives
    // 1, and a second more gives 2. What is overdue gives 1 too, as the negative rest is raised to
    // 0; readPart would refuse "days 0".
    return bounds + format(" days {0}", 1 + std::max<int64_t>(left - 1, 0) / TimeUtil::Const_SecPerDay);
}

// One thing that was done to it, such as "tier" and "2".
bool readPart(std::string_view part, std::string_view value, MailRewardItem& element) {
    if (part == "options") return readOptions(value, element);
    int32_t number = 0;
    // Also fills number, so the branches below may use it only after this has returned true.
    const auto isUpTo = [&](int32_t most) { return tryParse(value, number) && number > 0 && number <= most; };
    if (part == "+" && isUpTo(ItemStrengthenTable::MaxStrengthen)) {
        element.strengthen = toText(number);
    } else if (part == "tier" && isUpTo(ItemTierTable::MaxTier)) {
        element.tier = toText(number);
    } else if (part == "slots" && isUpTo(mostSlots)) {
        // nameOf writes the count with the first slot, the element holds it without: "slots 3"
        // becomes 2, and "slots 1" becomes 0.
        element.optionSlotNum = toText(number - 1); // beyond the first one
    } else if (part == "days" && isUpTo(longestRent)) {
        element.period = number;
    } else {
        return false;
    }
    return true;
}

} // namespace

std::string LoggedItems::nameOf(const ItemSchemaBase& item) {
    const ItemData* const data = item.data();
    std::string name = data ? data->strId.get() : format("item {0}", item.type);
    if (item.strengthen > 0) name += format(" +{0}", item.strengthen);
    if (item.tier > 0) name += format(" tier {0}", item.tier);
    if (item.optionSlotGrade > 0) name += format(" slots {0}", item.getOptionSlotCount());
    return name + optionsOf(item) + boundsOf(item);
}

std::optional<MailRewardItem> LoggedItems::read(const std::string& name) {
    const auto words = split(name, ' ');
    ItemType type{};
    const bool isNamed = EnumUtil<ItemType>::TryParse(words[0], false, type);
    const ItemData* const item = isNamed ? Data::GetItemData(type) : nullptr;
    // Things in stacks have no parts of their own, so a word after the name of one makes the line
    // unreadable.
    if (!item || (item->isStackable() && words.size() > 1)) return {};
    MailRewardItem element;
    element.type = item->isStackable() ? MailRewardItemTypeText::Material : MailRewardItemTypeText::Item;
    element.id = toText(static_cast<int32_t>(type));
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (words[i] == "bound") {
            element.isevent = true;
            continue;
        }
        const bool isStrength = words[i].starts_with('+');
        // Other parts than "bound" and "+12" have their value in the next word. This has to be
        // asked before ++i below, which would go past the last word.
        if (!isStrength && i + 1 == words.size()) return {};
        const std::string_view part = isStrength ? "+" : words[i];
        // "+12" is split into "+" and "12" within one word, while "tier 2" uses up two words, the
        // second by ++i.
        if (!readPart(part, isStrength ? words[i].substr(1) : words[++i], element)) return {};
    }
    return element;
}

std::string LoggedItems::namesIn(const RewardInfo& reward) {
    std::string names;
    const auto add = [&](const std::string& name) { names += (names.empty() ? "" : ", ") + name; };
    for (const auto& each : *reward.points->vals) add(format("{0} {1}", each.point, each.type));
    for (const auto& each : reward.cashPurchaseds) add(format("{0} {1}", each.crystal, RewardType::Crystal));
    for (const auto& each : *reward.materials)
        add(format("{0} {1}", each->num, each->data() ? each->data()->strId.get() : toText(each->type())));
    for (const auto& each : *reward.items) add(nameOf(*each));
    for (const auto& each : *reward.pets) add(each->type.get());
    for (const auto& each : *reward.vehicles) add(each->type.get());
    return names;
}

} // namespace game
