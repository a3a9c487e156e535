// What one player has drawn is news for all.
#include <set>

#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "messages/chat/Chat.h"
#include "messages/system/CharacterMsgs.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {
namespace {

using namespace NetMsg;

// The things of a character whose luck all players have heard of, since the server began.
struct ToldLuck {
    // Items, pets and vehicles share this one set, so an id is told once, whichever of the three
    // it turns out to be.
    std::set<uint64_t> ids;
};
const CharacterState<ToldLuck> toldLuck("toldluck");

// Tries the id as an item, then as a pet, then as a vehicle, and the first that is good enough
// makes the news. Null means that there is nothing worth telling.
std::shared_ptr<SystemMsgBase> luckOf(const TeamInfo& team, uint64_t id) {
    const SystemMsgConfigs& configs = Data::LoadedTable<GameParameters>().systemMsgConfigs;
    // Pets and vehicles give the same kind of news. Only the row and the method differ, so the
    // callers pass both.
    const auto companion = [&](const auto& row, auto method) {
        const auto news = std::make_shared<GetPetVehicle>();
        news->grade = row.data()->grade;
        news->typeSid = row.type;
        news->getMethod = method;
        return news;
    };
    const auto item = team.findItem(id);
    if (configs.defaultConfig.IsGoodEnough(item.get())) {
        const auto news = std::make_shared<GetItem>();
        news->itemType = ItemType{item->type};
        return news;
    }
    const auto pet = team.findPet(id);
    if (configs.defaultConfig.IsGoodEnough(pet.get()))
        return companion(*pet, GetPetVehicle::GetMethod::NormalPet);
    const auto vehicle = team.findVehicle(id);
    if (configs.defaultConfig.IsGoodEnough(vehicle.get()))
        return companion(*vehicle, GetPetVehicle::GetMethod::NormalVehicle);
    return nullptr;
}

// A card that the player has turned over.
void tellLuck(Player& player, const GachaSystemMsgNotify& request) {
    const auto news = luckOf(*player.team, request.itemUid);
    // The order matters: an id without news is not put into the set, so it can still be told
    // later. The insert fails for an id that was told before, which keeps a repeated request
    // quiet.
    if (!news || !toldLuck.of(player).ids.insert(request.itemUid).second) return;
    const auto avt = GuildLife::cardOf(player.server, player.team->Id());
    // luckOf returns the base type, but the card belongs to the derived messages. One of the two
    // casts gives null, and the other message gets it.
    if (const auto item = std::dynamic_pointer_cast<GetItem>(news)) item->avt = avt;
    if (const auto other = std::dynamic_pointer_cast<GetPetVehicle>(news)) other->avt = avt;
    announce(player, news);
}

const Answers goodLuck(tellLuck);

} // namespace
} // namespace game
