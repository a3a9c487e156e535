/*
 * Keeps copies of what a character destroys, in one list for each kind of thing. The keep
 * overloads choose the list and the search class, then hand over to add, which stamps the copy
 * with the present time and puts it in front.
 */
#include "server/subjects/LostThings.h"

#include "core/time/TimeUtil.h"
#include "data/events/BringBackTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "server/Player.h"

namespace game {
namespace {

constexpr std::size_t most = 200; // of a kind

template <class Lost, class Live>
void add(List<std::shared_ptr<Lost>>& all, const Live& live, int32_t searchClass) {
    const auto lost = std::make_shared<Lost>();
    lost->CopyFrom(live);
    lost->destroyedTime = TimeUtil::GetCurrentUSec();
    lost->searchClass = searchClass;
    auto& list = all.edit();
    list.insert(list.begin(), lost);
    // One entry comes at a time, so one removal is enough: the 201st pushes out the last, which is
    // the oldest.
    if (list.size() > most) list.pop_back();
}

} // namespace

// Remembers a lost item, if it is of a kind that can be found again.
void LostThings::keep(const Player& player, const ItemSchema& item) {
    const ItemData* const data = item.data();
    // Without data the class is -1, and the item is not kept.
    const int32_t searchClass = data ? Data::LoadedTable<BringBackTable>().GetSearchClass(data->slot) : -1;
    if (searchClass >= 0) add(lostThings.of(player).items, item, searchClass);
}
void LostThings::keep(const Player& player, const PetSchema& pet) {
    add(lostThings.of(player).pets, pet, 0);
}
void LostThings::keep(const Player& player, const VehicleSchema& vehicle) {
    add(lostThings.of(player).vehicles, vehicle, 0);
}

} // namespace game
