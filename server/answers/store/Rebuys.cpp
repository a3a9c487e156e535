// Players exchange a pet or vehicle for another one of its grade.
#include "core/random/RandomSelector.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "data/store/RebuyTable.h"
#include "messages/store/RebuyItem.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/State.h"
#include "state/companions/CompanionKind.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// What the player got by his last exchange. It can be exchanged again, at the next higher price.
struct Exchanged {
    uint64_t id = 0;
    int32_t count = 0; // of exchanges up to it
};
const CharacterState<Exchanged> lastExchange("exchanged");

std::unique_ptr<RewardInfo> create(const PetData& kind) {
    return RewardInfoCreator::createPet(kind.id, true);
}
std::unique_ptr<RewardInfo> create(const VehicleData& kind) {
    return RewardInfoCreator::createVehicle(kind.id, true);
}

// Makes all its checks before the first change, so that a refused request costs neither the price
// nor the companion. The row type decides whether pets or vehicles are exchanged.
template <class Row>
void exchange(Player& player, const RebuyItem& request, RebuyItem::Result& reply) {
    constexpr const char* otherwise = "companion.cannotexchange";
    TeamInfo& team = *player.team;
    Exchanged& last = lastExchange.of(player);
    const auto source = CompanionKind<Row>::find(team, request.rebuySourceId);
    require(source != nullptr, "companion.notfound");
    // Handing in the result of the last exchange goes on with its count, and anything else starts
    // at 1. If the last one has count 2, this is step 3, paid at the third price of its grade, and
    // the reply says 4.
    const int32_t step = last.id == source->Id ? last.count + 1 : 1;
    // One marked as rebought can only go on from the last exchange. Starting with another one
    // replaces that record, which ends the earlier chain.
    require((step > 1 || !source->IsRebought()) && canCombine(team, *source), otherwise);
    const auto* const prices = Data::GetTable<RebuyTable>();
    const RebuyData* const price = prices ? prices->Find(request.type, gradeOf(*source), step) : nullptr;
    require(price && price->rebuyPrice > 0 && team.hasPoint(price->rebuyPriceType, price->rebuyPrice),
            otherwise);
    const auto others = Data::LoadedTable<typename CompanionKind<Row>::Table>().getListByGrade(
        gradeOf(*source), true, source->data());
    // A draw weighted by rebuyProb. The result points to an element of the list, which is a
    // pointer itself, so it is dereferenced twice below.
    const auto* const picked =
        RandomSelector::select(others, [](const auto* each) { return each->rebuyProb; });
    require(picked != nullptr, otherwise);

    team.reducePoint(price->rebuyPriceType, price->rebuyPrice, reply.points.edit());
    reply.reward = create(**picked);
    CompanionKind<Row>::remove(team, request.rebuySourceId);
    player.reward(reply.reward.get());
    // Kept under the Id of the new companion, as the next request is compared with it.
    last = {CompanionKind<Row>::in(*reply.reward)->front()->Id, step};
    reply.type = request.type;
    reply.rebuySourceId = request.rebuySourceId;
    reply.rebuyCount = step + 1; // the next one's place among the prices
}

// The type is checked first, because the choice below would take anything but a pet for a vehicle.
void rebuyItem(Player& player, const RebuyItem& request, RebuyItem::Result& reply) {
    const bool isPet = request.type == RewardItem::Type::Pet;
    require(isPet || request.type == RewardItem::Type::Vehicle, "companion.cannotexchange");
    isPet ? exchange<PetSchema>(player, request, reply) : exchange<VehicleSchema>(player, request, reply);
}

const Answers rebuys(ContentLockType::Rebuy, rebuyItem);

} // namespace
} // namespace game
