/*
 * Carries a normal dungeon battle on the client from its start to the result window. doInit
 * creates the panel and registers a handler for each of the two server messages. Dice rolls then
 * fill accumedReward while the fight lasts, and the game result ends it and hands those winnings
 * to the window beside the reward for completion.
 */
#include "client/modes/dungeons/NormalDungeonBattleSceneParam.h"

#include "client/modes/dungeons/DungeonResult.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "data/field/kinds/DungeonData.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/eventgames/DiceContest.h"

namespace game {

using namespace NetMsg;

AUTHORED(NormalDungeonBattleSceneParam, BattleSceneParam, recommendedLevel)

void NormalDungeonBattleSceneParam::doInit() {
    ui = createDungeonUI<NormalDungeonUI>();
    addMsgHandler<NormalDungeon_Result::Result>([this](const auto& result) { OnGameResult(result.reward); });
    addMsgHandler<DiceResultNotify>([this](const auto& roll) { OnDiceResultNotify(roll); });
}

// Adds what the player has won by dice to his rewards. Those of others are told as well.
void NormalDungeonBattleSceneParam::OnDiceResultNotify(const DiceResultNotify& roll) const {
    // The method can be const because that covers only the pointer: Merge changes the RewardInfo
    // behind it in place.
    if (roll.teamId == Session::teamId()) accumedReward->Merge(roll.reward.get());
}

void NormalDungeonBattleSceneParam::OnGameResult(const std::shared_ptr<RewardInfo>& reward) {
    if (ui) ui->object()->destroy();
    takeReward(reward, false, true);
    endFight();
    // Both rewards are captured as shared pointers, so they outlive this handler and its message
    // until the window is opened.
    setResult(hero(), true, [=, won = accumedReward] {
        if (IBattleUI::instance) IBattleUI::instance->hideDeath();
        openResultWindow<NormalDungeonResult>([=](NormalDungeonResult& window) {
            window.SetCompleteReward(reward);
            window.SetReward(won);
            window.onReturnToField = DungeonUI::entrance(BattleType::NormalDungeon);
        });
    });
}

void NormalDungeonBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    // The cast is to a reference, so field data of another kind throws std::bad_cast instead of
    // being passed over.
    dynamic_cast<NormalDungeonData&>(data).recommendedLevel = recommendedLevel;
}

Routine NormalDungeonBattleSceneParam::initTest(std::string fieldId) {
    // Sends the same request as NormalDungeonWindow::OnStart, but with the given field and without
    // asking the content locks.
    NormalDungeon_StartBattle request;
    request.dungeonId = fieldId;
    co_await NetMsgExtension::RequestRoutine(request, {});
}

} // namespace game
