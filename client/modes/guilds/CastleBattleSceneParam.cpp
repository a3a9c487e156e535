/*
 * Ties a castle siege to the server's messages and to its UI. doInit creates the UI and registers
 * two handlers, one for state changes and one for the result. A state message first becomes news
 * in the UI, is then copied into the CastleBattleParam, and at last makes the UI redraw. Between
 * messages onFrame moves the building rates forward in that same param, so the next copied state
 * replaces these local values.
 */
#include "client/modes/guilds/CastleBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/params/CastleBattleParam.h"
#include "client/battle/view/Combatant.h"
#include "client/net/NetMsgExtension.h"
#include "core/math/MathHelper.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Collider.h"
#include "engine/templates/Authored.h"
#include "messages/castle/CastleBattle.h"
#include "records/units/MonsterInfo.h"

namespace game {

using namespace NetMsg;

AUTHORED(CastleBattleSceneParam, BattleSceneParam, teamItem0, teamItem1, teamItem2, teamItem3, teamItem4,
         teamItem5, teamItem6, teamItem7, teamItem8, teamItem9)

void CastleBattleSceneParam::doInit() {
    ui = createDungeonUI<CastleBattleUI>();
    addMsgHandler<CastleBattle_Result>([this](const auto& result) { OnGameResult(result); });
    addMsgHandler<CastleBattle_StateNotify>([this](const auto& notify) { OnStateNotify(notify); });
}

void CastleBattleSceneParam::onArrived(Combatant& combatant) {
    combatant.object()->need<BoxCollider>();
}

void CastleBattleSceneParam::OnStateNotify(const CastleBattle_StateNotify& notify) {
    using Event = CastleBattle_StateNotify::EventType;
    // The news goes out before the copy below, so the UI handles it with the previous param;
    // Refresh then draws the new one. A message without a param still shows its news.
    if (ui && notify.evt != Event::None) ui->onEvent(notify);
    CastleBattleParam* const param = getParam<CastleBattleParam>();
    if (param && notify.param) param->CopyFrom(*notify.param);
    if (ui) ui->Refresh();
}

// Lets towers that are being built grow between two messages of the server.
void CastleBattleSceneParam::onFrame() {
    auto* const param = dynamic_cast<CastleBattleParam*>(battleParam());
    if (!param) return;
    // The part of a whole tower that one frame builds: with a duration of 20 s and a frame of 0.05
    // s it is 0.0025, so 400 frames fill it. Only the rate grows here; the state stays Building
    // until a message changes it.
    const float share = FrameLoop::deltaTime() / Data::GameParameters()->castleBattle.buildTowerDuration;
    for (const auto& tower : param->towerStates) {
        if (tower && tower->state == CastleBattleTowerState::State::Building)
            tower->buildingRate = MathHelper::Clamp01(tower->buildingRate + share);
    }
}

BattleSceneParam::Items CastleBattleSceneParam::GetOverrideItems(bool, const Monster& monster) const {
    // The lists are handed over on the first call, which is why the member is mutable in a const
    // method.
    if (costumes_.empty()) {
        const std::vector<ItemType>* const items[] = {&teamItem0, &teamItem1, &teamItem2, &teamItem3,
                                                      &teamItem4, &teamItem5, &teamItem6, &teamItem7,
                                                      &teamItem8, &teamItem9};
        // The place in the array is the team flag, teamItem3 being flag 3, so the order above must
        // stay.
        int32_t teamFlag = 0;
        for (const auto* const each : items) costumes_.Set(teamFlag++, *each);
    }
    const auto* const param = getParam<CastleBattleParam>();
    // Without a param the flag is -1, which is none of the flags 0 to 9 set above.
    const int32_t teamFlag = param ? param->getTeamFlag(monster.getGuildId()) : -1;
    return costumes_.MakeItemList(teamFlag, *monster.getInfo()->items);
}

void CastleBattleSceneParam::OnGameResult(const CastleBattle_Result& result) {
    endFight();
    if (ui) ui->onResult(result.winnerGuild);
    C(returnToField(GuildReturn::toWindow));
}

Routine CastleBattleSceneParam::initTest(std::string fieldId) {
    CastleBattle_Enter request;
    request.castleId = fieldId;
    // The answer is not awaited; the routine goes on after one frame whether or not it has come.
    NetMsgExtension::Request(request);
    co_await nextFrame();
}

} // namespace game
