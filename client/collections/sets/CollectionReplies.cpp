// What the server's replies change in the character's collections.
#include "client/app/sound/SoundPlayer.h"
#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/Session.h"
#include "client/news/NotifierManager.h"
#include "client/platform/services/AdModuleMgr.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "messages/achievements/Collections.h"
#include "messages/inventory/ItemCheats.h"
#include "state/collections/Collecting.h"

namespace game {
namespace {

using namespace NetMsg;

// Needs the request as well as the reply: which places and items were given is read from the
// former, the resulting counts from the latter.
void imprinted(TeamInfo& mine, const CollectionImprint& asked, const CollectionImprint::Result& reply) {
    const CollectionData* const data = Data::CollectionTable()->Get(asked.collectionId);
    if (data) Collecting::give(mine, *data, asked.matIdx, asked.itemIds.get(), asked.matNum);
    // Set after the giving, so the server's counts stand whatever the step before did.
    mine.setCollectionImprinteds(reply.collectionId, reply.counts.get());
    SoundPlayer::PlaySfx("carving_result");
    NotifierManager::Notify(NotifyType::Collection);
    Session::fireInventoryModified();
}

void completed(TeamInfo& mine, const CollectionComplete& asked, const CollectionComplete::Result& reply) {
    // Has to be a named local made before the change: it then lives until the function ends and
    // spans the change. A temporary would be gone before the collection is added.
    const BattlePowerUpHelper powerUp;
    mine.addCollectionsCompleted(asked.collectionId, reply.endTime);
    AdModuleMgr::eventCollection(asked.collectionId);
    NotifierManager::Notify(NotifyType::Collection);
}

void cheated(TeamInfo& mine, const CheatCollection&, const CheatCollection::Result& reply) {
    const BattlePowerUpHelper powerUp;
    // Replaces the whole state of the collections instead of merging it; a reply without one
    // leaves it alone.
    if (reply.collectionInfo) mine.collection = *reply.collectionInfo;
    NotifierManager::Notify(NotifyType::Collection);
}

const Replies collections(imprinted, completed, cheated);

} // namespace
} // namespace game
