// What players give to their collections.
#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/achievements/Collections.h"
#include "messages/system/CharacterMsgs.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/collections/Collecting.h"

namespace game {
namespace {

using namespace NetMsg;

// Finds a collection that he may work on now. What has ended can be collected again.
const CollectionData& openCollection(const Player& player, int32_t id) {
    // This has to come before the check for completion below, which would otherwise still find a
    // collection whose time is over.
    Collecting::removeEnded(player.team->collection, TimeUtil::GetCurrentUSec());
    const CollectionData* const data = Data::CollectionTable()->Get(id);
    const bool isOpen = data && !data->IsContentLocked() && data->IsInEventTime(TimeUtil::Now());
    require(isOpen, "collection.closed");
    require(!player.team->isCollectionCompleted(id), "collection.complete");
    return *data;
}

// The source type of the collection decides where the id is looked up, so the id of a pet is never
// taken for that of an item. An item that is worn can't be given.
bool canGive(const TeamInfo& team, const CollectionData& data, const CollectionMaterial& mat, uint64_t id) {
    if (data.sourceType() == CollectionSourceType::Pet) {
        const auto pet = team.findPet(id);
        return pet && mat.CheckPet(*pet, team);
    }
    if (data.sourceType() == CollectionSourceType::Vehicle) {
        const auto vehicle = team.findVehicle(id);
        return vehicle && mat.CheckVehicle(*vehicle, team);
    }
    const auto item = team.inventory.findItem(id);
    return item && !team.inventory.isEquiped(id) && mat.CheckItem(*item, data);
}

// Zero passes because a request may give single things by id and nothing from a stack. A negative
// number fails, and so does any stack for a collection of pets or vehicles.
bool hasStack(const TeamInfo& team, const CollectionData& data, const CollectionMaterial& mat, int32_t num) {
    if (num == 0) return true;
    const ItemData* const type = Data::GetItemData(mat.getItemType());
    return num > 0 && data.sourceType() == CollectionSourceType::Item && type &&
           !type->GetFlag(ItemFlag::NoImprint) &&
           team.inventory.hasMaterial(static_cast<int32_t>(mat.getItemType()), num);
}

// Gives single things by id, a number from a stack, or both for one material. All checks come
// before the gold is taken, so a refused request changes neither the inventory nor the points.
void imprint(Player& player, const CollectionImprint& request, CollectionImprint::Result& reply) {
    constexpr const char* otherwise = "collection.cannotgive";
    TeamInfo& team = *player.team;
    const CollectionData& data = openCollection(player, request.collectionId);
    const CollectionMaterial* const mat = data.getMaterial(request.matIdx);
    require(mat && hasStack(team, data, *mat, request.matNum), otherwise);
    std::vector<uint64_t> ids = request.itemIds.get();
    // Sorting puts equal ids side by side, where adjacent_find sees them. Without this, one thing
    // sent twice would count as two.
    std::ranges::sort(ids);
    require(std::ranges::adjacent_find(ids) == ids.end(), otherwise);
    for (const uint64_t id : ids) {
        require(canGive(team, data, *mat, id), otherwise);
        const auto pet = data.sourceType() == CollectionSourceType::Pet ? team.findPet(id) : nullptr;
        require(!pet || !pet->isSearching(), "pet.searching");
    }
    // Both ways of giving count together and may not exceed what is still missing. With 10 needed
    // and 7 given, 3 are missing: two ids and 1 from the stack pass, two ids and 2 from the stack
    // are refused. A request that gives nothing fails at count > 0.
    const int64_t count = std::ssize(ids) + request.matNum;
    const int64_t missing = int64_t{mat->count} - team.getCollectionImprinted(data, request.matIdx);
    require(count > 0 && count <= missing, otherwise);
    // The cost is for each thing given, so 3 things at 500 take 1500 gold. The product is formed
    // in 64 bits.
    const int64_t gold = count * mat->imprintCost;
    require(team.hasPoint(RewardType::Gold, gold), "collection.nogold");

    team.reducePoint(RewardType::Gold, gold, reply.points.edit());
    Collecting::give(team, data, request.matIdx, request.itemIds.get(), request.matNum);
    reply.collectionId = data.id;
    reply.counts = team.addCollectionImprint(data.id, request.matIdx, static_cast<int32_t>(count));
}

// Completes a collection once each material has reached its count. The materials were taken when
// they were given, so only the gold is paid here.
void complete(Player& player, const CollectionComplete& request, CollectionComplete::Result& reply) {
    TeamInfo& team = *player.team;
    const CollectionData& data = openCollection(player, request.collectionId);
    for (int32_t i = 0; i < std::ssize(data.materials); ++i) {
        require(team.getCollectionImprinted(data, i) >= data.materials[i].count, "collection.notfull");
    }
    // The loop above checks nothing when there are no materials, and such a collection would pass
    // as full.
    require(!data.materials.empty(), "collection.notfull");
    require(team.hasPoint(RewardType::Gold, data.collectCost), "collection.nogold");
    team.reducePoint(RewardType::Gold, data.collectCost, reply.points.edit());
    // The same end time goes to the client and into the record, so both agree on when the
    // collection ends.
    reply.endTime = data.CalcEndTime(TimeUtil::GetCurrentUSec());
    team.addCollectionsCompleted(data.id, reply.endTime);
    player.changed();
    using enum AchievementTaskType;
    // Each deed carries the collected count as it stands now, not a step of one. The collection
    // must therefore have been added before this loop.
    for (const auto task :
         {CollectionCostumeObtain, CollectionPetObtain, CollectionVehicleObtain, CollectionAnyObtain})
        Deed{task, {}, team.collection.getCollectedCount(task)}.tell(player);
    const auto news = std::make_shared<GetCollection>();
    news->avt = GuildLife::cardOf(player.server, team.Id());
    news->collectionId = data.id;
    announce(player, news);
}

const Answers collections(ContentLockType::Collection, imprint, complete);

} // namespace
} // namespace game
