// What the server's replies to cheats change in the character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/CollectionNotifierCache.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/pets/PetCheats.h"
#include "messages/system/ServerCommand.h"
#include "messages/travel/FieldGuideCheats.h"
#include "state/TeamInfo.h"
#include "state/collections/GuideProgress.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Only who asked for a level has named one. What else comes with it is a reward like all others.
void pointsGiven(TeamInfo& mine, const CheatPoint& asked, const CheatPoint::Result& reply) {
    // The reply's figure replaces the team's experience and is not added to it. With 0 both
    // experience and level stay as they are, while the reward below is applied either way.
    if (reply.exp > 0) {
        mine.team.exp = reply.exp;
        // The level is taken from the request. Asking for Level with a count of 30 and getting
        // 5000 experience back leaves the team at level 30 with exp 5000.
        if (asked.type == RewardType::Level) mine.team.level = static_cast<int32_t>(asked.count);
    }
    Session::instance()->applyReward(reply.reward.get());
}

void itemsGiven(TeamInfo&, const CheatItemList&, const CheatItemList::Result& reply) {
    Session::instance()->applyReward(reply.reward.get());
}
void collectionsChanged(TeamInfo& mine, const CheatCollection&, const CheatCollection::Result& reply) {
    // A collection in the reply replaces the whole of the old one; without it the old one stays.
    if (reply.collectionInfo) mine.collection = *reply.collectionInfo;
}

// One body serves both pet requests, since each has a Result whose info can be walked in the same
// way.
template <class Request>
void petsAdded(TeamInfo& mine, const Request&, const typename Request::Result& reply) {
    for (const auto& each : *reply.info) {
        if (!each) continue;
        // The pet joins the team first, so that the notifier is handed a team which already has
        // it.
        mine.addPet(each);
        CollectionNotifierCache::OnAdded(*each, mine);
    }
}

void vehicleAdded(TeamInfo& mine, const CheatVehicleAdd&, const CheatVehicleAdd::Result& reply) {
    // Without a vehicle in the reply, neither the team nor the notifier hears of it.
    if (!reply.info) return;
    mine.addVehicle(reply.info);
    CollectionNotifierCache::OnAdded(*reply.info, mine);
}
void vehiclesRemoved(TeamInfo& mine, const CheatVehicleRemove&, const CheatVehicleRemove::Result& reply) {
    for (const uint64_t id : *reply.ids) mine.removeVehicle(id);
}

void beginGuide(TeamInfo& mine, FieldGuideInfo::Schemas rows) {
    // Copied out first, because the next line overwrites the whole guide, and handed back to the
    // new one afterwards.
    const auto season = mine.fieldGuideInfo.seasonInfo;
    mine.fieldGuideInfo = FieldGuideInfo(std::move(rows));
    mine.fieldGuideInfo.UpdateSeasonInfo(season);
}
void guideBegunAnew(TeamInfo& mine, const CheatFieldGuideReset&, const CheatFieldGuideReset::Result& reply) {
    beginGuide(mine, reply.fieldGuideInfos.get());
}
void guideMovedOn(TeamInfo& mine, const CheatFieldGuideTimeSkip& asked,
                  const CheatFieldGuideTimeSkip::Result&) {
    // The reply is not looked at: the client moves its own guide on by the amount it asked for.
    GuideProgress::skip(mine, asked.add);
}

// Some commands reach the client's copy of the character, too.
void commanded(TeamInfo& mine, const CheatServerCommand& asked, const CheatServerCommand::Result&) {
    // These names match in lower case only, which is how the console's "server" command sends
    // them.
    if (asked.cmd == "reset.tickets") mine.tickets.clear();
    if (asked.cmd == "reset.inftower" && mine.infTower.present()) mine.infTower.edit().SetCleared(0);
    // Begins with no rows at all, but still in the same season.
    if (asked.cmd == "fieldguide.reset") beginGuide(mine, {});
}

// petsAdded stands here once for each request, since a template must be named with the type it is
// to serve.
const Replies cheats(pointsGiven, itemsGiven, collectionsChanged, petsAdded<CheatPetAdd>,
                     petsAdded<CheatPetAddAll>, vehicleAdded, vehiclesRemoved, guideBegunAnew, guideMovedOn,
                     commanded);

} // namespace
} // namespace game
