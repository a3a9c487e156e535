// What a character has for a time only: rented things, collections, and what waits in the temporary bag.
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "messages/inventory/TempInventory.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/operators/GoneThings.h"
#include "server/subjects/social/Mailbox.h"
#include "state/collections/Collecting.h"

namespace game {
namespace {

using namespace NetMsg;

// The server's clock decides what is over. But the client's may be a little ahead, and what that has dropped
// goes here, too: else later finds would join a stack that the player does not see, and end with it.
void tempItemExpired(Player& player, const TempItemExpired& report, TempItemExpired::Result&) {
    constexpr uint32_t clockError = 60;
    TeamInfo& team = *player.team;
    team.expiredTempInventory(team.tempInventory.getExpiredAll());
    for (const uint64_t id : *report.itemId) {
        const auto dropped = team.tempInventory.findItem(id);
        if (dropped && dropped->ExpirationTime() <= TimeUtil::GetCurrentUSec() + clockError)
            team.expiredTempInventory({id});
    }
}
const Answers waiting(tempItemExpired);

// Tells the player that a rented thing has ended, and also by a mail, as he may have been away. `what` is a
// value in the form that mails have, such as "P/Owl".
void tellEnd(Player& player, int32_t type, uint64_t id, std::string what, MailType letterType) {
    PeriodExpireInfoNotify news;
    news.expireType = type;
    news.expiredId = id;
    player.push(news);
    const auto letter = Mailbox::write(player.team->Id(), letterType);
    letter->title = std::move(what);
    Mailbox::send(player.server, letter);
}

template <class Things>
std::vector<uint64_t> endedOf(const Things& things) {
    std::vector<uint64_t> ended;
    for (const auto& each : things) {
        if (IPeriodItemUtil::isEndPeriod(*each)) ended.push_back(each->Id);
    }
    return ended;
}

// Takes back what was rented and whose time is over. A pet that is away brings home what it has found.
void endRentals(Player& player) {
    TeamInfo& team = *player.team;
    auto items = team.inventory.FindAllItems(IPeriodItemUtil::isEndPeriod, true);
    const auto stored = team.warehouse.FindAllItems(IPeriodItemUtil::isEndPeriod);
    items.insert(items.end(), stored.begin(), stored.end());
    auto pets = endedOf(team.petList);
    std::erase_if(pets, [&](uint64_t id) { return team.findPet(id)->isSearching(); });
    const auto vehicles = endedOf(team.vehicleList);
    if (items.empty() && pets.empty() && vehicles.empty()) return;
    const GoneThings before(player);
    for (const auto& item : items) {
        if (!team.inventory.removeItem(item->Id)) team.warehouse.removeItem(item->Id);
        tellEnd(player, 0, item->Id, format("I/{0}", item->type),
                item->initialCostume() ? MailType::ExpiredInitialCostume : MailType::ExpiredInfo);
    }
    for (const uint64_t id : pets) {
        if (team.team.selectedPetId == id) player.battle->rules.removePet(team.Id());
        const Text kind = team.findPet(id)->type;
        team.removePet(id);
        tellEnd(player, 1, id, "P/" + kind.get(), MailType::ExpiredInfo);
    }
    for (const uint64_t id : vehicles) {
        Monster& unit = player.needUnit();
        if (team.team.selectedVehicleId == id && unit.isRiding()) unit.rideOn({}); // he walks on
        const Text kind = team.findVehicle(id)->type;
        team.removeVehicle(id);
        tellEnd(player, 2, id, "V/" + kind.get(), MailType::ExpiredInfo);
    }
    before.tell(player, "the end of its time");
    player.changed();
}

// Ends temporary collections and what they give to the character. The client does the same by itself.
void endCollections(Player& player, uint32_t now) {
    CollectionInfo& collection = player.team->collection;
    const std::size_t before = collection.collectedEndTimes.size();
    Collecting::removeEnded(collection, now);
    if (collection.collectedEndTimes.size() != before) player.changed();
}

// Ends rented things. While a player travels it waits until he has arrived.
void watchRentals(GameServer& server) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (Player* const player : server.playing()) {
        endCollections(*player, now);
        if (player->battle) endRentals(*player);
    }
}
const Chore eachSecond(watchRentals, [] { return static_cast<int32_t>(TimeUtil::GetCurrentUSec()); });

} // namespace
} // namespace game
