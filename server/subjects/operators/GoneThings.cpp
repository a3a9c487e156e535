/*
 * Takes a snapshot of what a character owns and, when tell is called, compares it with what he
 * owns by then: one log line says what is gone, another what has come. The constructor and tell
 * gather things with the same helpers, so both sides have the same shape. Things that stand alone
 * are compared by their ids, stacks and points by their amounts. An item that stays but changes
 * inside is therefore not reported.
 */
#include "server/subjects/operators/GoneThings.h"

#include <cstdlib>
#include <unordered_set>
#include <utility>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardType.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Player.h"
#include "server/subjects/operators/LoggedItems.h"

namespace game {
namespace {

// points_ holds the amounts by their place in this array, and tell pairs the two by index, so both
// loops have to go through it in the same order.
constexpr RewardType pointTypes[] = {RewardType::Gold,    RewardType::Crystal,   RewardType::Topaz,
                                     RewardType::Mileage, RewardType::WarpPoint, RewardType::ArenaPoint};

// Also what waits for room in its bag: it is lost when that takes too long.
std::vector<std::shared_ptr<ItemSchema>> itemsOf(const TeamInfo& team) {
    auto items = team.inventory.FindAllItems([](const ItemSchema&) { return true; }, true);
    items.insert(items.end(), team.tempInventory.items.begin(), team.tempInventory.items.end());
    return items;
}

std::map<int32_t, int32_t> stacksOf(const TeamInfo& team) {
    std::map<int32_t, int32_t> stacks;
    team.inventory.foreachAllMaterials([&](const auto& stack) { stacks[stack->type()] = stack->num; });
    return stacks;
}

std::string nameOf(int32_t type) {
    const ItemData* const data = Data::GetItemData(type);
    return data ? data->strId.get() : format("item {0}", type);
}
std::string nameOf(const ItemSchema& item) {
    return LoggedItems::nameOf(item);
}
template <class Companion>
std::string nameOf(const Companion& companion) {
    return companion.type.get();
}

// The names of those that are in the second list and not in the first one.
template <class Thing>
void addNew(std::string& names, const std::vector<std::shared_ptr<Thing>>& known,
            const std::vector<std::shared_ptr<Thing>>& all) {
    // Equal lists hold the same pointers in the same order, which spares building the set. Lists
    // that differ in order only go on to the ids and add no name.
    if (known == all) return;
    std::unordered_set<uint64_t> ids;
    for (const auto& each : known) ids.insert(each->Id);
    for (const auto& each : all) {
        if (!ids.contains(each->Id)) names += (names.empty() ? "" : ", ") + nameOf(*each);
    }
}

} // namespace

GoneThings::GoneThings(const Player& player) {
    // Without a character character_ stays 0, and tell writes nothing about one with another id
    // who is chosen in the meantime.
    if (!player.team) return;
    character_ = player.team->Id();
    for (const RewardType each : pointTypes) points_.push_back(player.team->getPoint(each));
    items_ = itemsOf(*player.team);
    pets_ = player.team->petList;
    vehicles_ = player.team->vehicleList;
    stacks_ = stacksOf(*player.team);
}

void GoneThings::tell(const Player& player, const std::string& request) const {
    // The things of another character would all look new, and those of the first one all lost.
    if (!player.team || player.team->Id() != character_) return;
    const auto items = itemsOf(*player.team);
    std::string gone, come;
    const auto addPoints = [&](std::string_view kind, int64_t before, int64_t now) {
        std::string& names = now < before ? gone : come;
        if (now != before)
            names += format("{0}{1} {2}", names.empty() ? "" : ", ", std::abs(now - before), kind);
    };
    // addNew names what only its second list has. With the present things first it finds what is
    // gone, and the other way round, below, what has come.
    addNew(gone, items, items_);
    addNew(gone, player.team->petList, pets_);
    addNew(gone, player.team->vehicleList, vehicles_);
    addNew(come, items_, items);
    addNew(come, pets_, player.team->petList);
    addNew(come, vehicles_, player.team->vehicleList);
    auto stacks = stacksOf(*player.team);
    // A type that is used up has no entry in the new map. With a 0 for it the loop below sees the
    // loss: 3 before and 0 now give 3 gone. Counts that are there already stay as they are.
    for (const auto& [type, count] : stacks_) stacks.try_emplace(type, 0);
    for (const auto& [type, count] : stacks) {
        const auto before = stacks_.find(type);
        addPoints(nameOf(type), before == stacks_.end() ? 0 : before->second, count);
    }
    for (std::size_t i = 0; i < points_.size(); ++i)
        addPoints(toText(pointTypes[i]), points_[i], player.team->getPoint(pointTypes[i]));
    for (const auto& [what, things] : {std::pair("no longer has", gone), {"now has", come}}) {
        if (!things.empty())
            Logger::Info(format("{0} {1} {2}, by {3}", player.team->Name(), what, things, request),
                         player.connection.sessionIdx());
    }
}

} // namespace game
