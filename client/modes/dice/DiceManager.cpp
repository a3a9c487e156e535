/*
 * Keeps the list of running dice rolls in step with the server's messages. A start adds an entry,
 * a roll result updates it, an end removes it, and diceListChanged then hands out the list.
 * SendRollReq changes nothing here, as the player's own value also comes back through OnMsg.
 */
#include "client/modes/dice/DiceManager.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "messages/eventgames/DiceContest.h"

namespace game {

using namespace NetMsg;

constinit Event<const DiceManager::Dices&> DiceManager::diceListChanged;

void DiceManager::OnLogIn(TeamInfo&) {
    // The filter leaves the previous client first, so that a second login doesn't register it
    // twice.
    if (client_) client_->removeReceiveFilter(this);
    client_ = GameClient::Instance;
    if (client_) client_->addReceiveFilter(this);
}
void DiceManager::OnBattleStageRelease(SceneType, const FieldData*) {
    Clear();
}
void DiceManager::Clear() {
    dices_.clear();
    diceListChanged(dices_);
}

void DiceManager::SendRollReq(uint64_t diceId) {
    DiceRollReq request;
    request.diceId = diceId;
    NetMsgExtension::Request(request);
}

void DiceManager::OnMsg(const NetMsgResult& message) {
    if (const auto* const start = dynamic_cast<const DiceStartNotify*>(&message)) {
        std::erase_if(dices_, [=](const Dice& each) { return each.id == start->diceId; }); // told again
        dices_.push_back({.id = start->diceId, .reward = start->reward, .endTime = start->endTime});
    } else if (const auto* const end = dynamic_cast<const DiceResultNotify*>(&message)) {
        std::erase_if(dices_, [=](const Dice& each) { return each.id == end->diceId; });
        diceListChanged(dices_);
        // The id 0 is ruled out first, so it can't match a session whose own id is 0.
        if (end->teamId != 0 && end->teamId == Session::teamId())
            Session::instance()->applyReward(end->reward.get());
        return;
    } else if (const auto* const roll = dynamic_cast<const DiceRollReq::Result*>(&message)) {
        const auto dice = std::ranges::find(dices_, roll->diceId, &Dice::id);
        // A result for a roll that is no longer listed is dropped without an event.
        if (dice == dices_.end()) return;
        if (roll->teamName == Session::instance()->teamName()) dice->myDice = roll->diceVal;
        // A tie keeps the earlier name: after a 57, another 57 changes nothing and a 58 takes
        // over.
        if (roll->diceVal > dice->highestDice) {
            dice->highestDice = roll->diceVal;
            dice->highestName = roll->teamName.get();
        }
    } else {
        return;
    }
    diceListChanged(dices_);
}

} // namespace game
