// What the server's replies about families make of the player's character.
#include "client/net/Replies.h"
#include "messages/family/FamilyProposals.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// This reply also answers other requests.
void ringGiven(TeamInfo& mine, const NetMsgBase& asked, const FamilyRequestResult&) {
    const auto* const proposal = dynamic_cast<const FamilyProposeRequest*>(&asked);
    if (proposal) mine.inventory.takeMaterial(proposal->ringType, 1);
}

const Replies family(ringGiven);

} // namespace
} // namespace game
