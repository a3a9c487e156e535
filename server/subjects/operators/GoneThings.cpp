#include "server/subjects/operators/GoneThings.h"

#include <unordered_set>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Player.h"

namespace game {
namespace {

std::vector<std::shared_ptr<ItemSchema>> itemsOf(const TeamInfo& team) {
    return team.inventory.FindAllItems([](const ItemSchema&) { return true; }, true);
}

std::string nameOf(const ItemSchema& item) {
    const ItemData* const data = item.data();
    const std::string name = data ? data->strId.get() : format("item {0}", item.type);
    return item.strengthen > 0 ? format("{0} +{1}", name, item.strengthen) : name;
}
template <class Companion>
std::string nameOf(const Companion& companion) {
    return companion.type.get();
}

template <class Thing>
void addGone(std::string& gone, const std::vector<std::shared_ptr<Thing>>& before,
             const std::vector<std::shared_ptr<Thing>>& now) {
    if (before == now) return;
    std::unordered_set<uint64_t> there;
    for (const auto& each : now) there.insert(each->Id);
    for (const auto& each : before) {
        if (!there.contains(each->Id)) gone += (gone.empty() ? "" : ", ") + nameOf(*each);
    }
}

} // namespace

GoneThings::GoneThings(const Player& player) {
    if (!player.team) return;
    character_ = player.team->Id();
    items_ = itemsOf(*player.team);
    pets_ = player.team->petList;
    vehicles_ = player.team->vehicleList;
}

void GoneThings::tell(const Player& player, const std::string& request) const {
    if (!player.team || player.team->Id() != character_) return;
    std::string gone;
    addGone(gone, items_, itemsOf(*player.team));
    addGone(gone, pets_, player.team->petList);
    addGone(gone, vehicles_, player.team->vehicleList);
    if (!gone.empty())
        Logger::Info(format("{0} no longer has {1}, by {2}", player.team->Name(), gone, request),
                     player.connection.sessionIdx());
}

} // namespace game
