// What characters have learnt.
#include "data/framework/Data.h"
#include "data/tutorials/BeginnerTutorialTable.h"
#include "messages/character/Settings.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

using namespace NetMsg;

// Marks a tutorial as passed. Some bring a present when they are passed for the first time.
void changeTutorialState(Player& player, const ChangeTutorialState& request,
                         ChangeTutorialState::Result& reply) {
    const TutorialInfoType type = request.tutorialInfoType;
    const BeginnerTutorialData* const row = Data::BeginnerTutorialTable()->Get(type);
    if (row && !row->rewardId.empty() && !player.team->IsTutorialPassed(type)) {
        require(row->Check(*player.team) || (request.byCheat && mayCheat(player)), "contents.notyet");
        reply.reward = Course::createReward(player, row->rewardId.get());
        player.reward(reply.reward.get());
    }
    int64_t& state = player.team->team.tutorialState;
    state |= static_cast<int64_t>(TutorialInfoTypeUtil::ConvertToBits(type));
    reply.tutorialState = state;
}

const Answers tutorials(changeTutorialState);

} // namespace
} // namespace game
