// What the server's replies change in what the character has learnt.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "messages/character/Settings.h"

namespace game {
namespace {

using namespace NetMsg;

// The reward is applied without a notice, since the next offer tells of it.
void learnt(TeamInfo& mine, const ChangeTutorialState&, const ChangeTutorialState::Result& reply) {
    mine.team.tutorialState = reply.tutorialState;
    Session::instance()->applyReward(
        reply.reward.get(),
        {.showGetItem = false, .showGetPoint = false, .autoFeed = false, .showGetPetVeh = false});
}

const Replies tutorials(learnt);

} // namespace
} // namespace game
