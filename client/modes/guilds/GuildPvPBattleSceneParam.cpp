/*
 * Links the flag battle between two guilds to its UI. Messages about its state go to the UI as
 * events, then into the GuildPvPBattleParam, then the UI refreshes; entities that come and go are
 * passed on for its minimap. The result message only brings the reward and the way back, as the UI
 * shows win or loss on the BattleEnded event.
 */
#include "client/modes/guilds/GuildPvPBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "engine/templates/Authored.h"
#include "messages/guildbattles/GuildPvP.h"
#include "sync/SynchronizerMem.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildPvPBattleSceneParam, BattleSceneParam)

int32_t GuildPvPBattleSceneParam::myTeamFlag() const {
    const auto* const param = getParam<GuildPvPBattleParam>();
    const Monster* const hero = CurrentBattle::hero();
    // Needs both the param and the hero, by whose uid the team is found; until then it is -1.
    return param && hero ? param->getPlayerTeamFlag(hero->getUid()) : -1;
}

void GuildPvPBattleSceneParam::doInit() {
    ui = createDungeonUI<GuildPvPUI>();
    addMsgHandler<GuildPvPBattle_Result>([this](const auto& result) { OnGameResult(result); });
    addMsgHandler<GuildPvPBattle_StateNotify>([this](const auto& notify) { OnStateNotify(notify); });
}

void GuildPvPBattleSceneParam::onEntityAdded(Entity& entity) {
    if (ui) ui->onEntityAdded(entity);
}
void GuildPvPBattleSceneParam::onEntityRemoved(Entity& entity) {
    if (ui) ui->onEntityRemoved(entity);
}

void GuildPvPBattleSceneParam::OnStateNotify(const GuildPvPBattle_StateNotify& notify) {
    using Event = GuildPvPBattle_StateNotify::EventType;
    // Must come before the copy: on Scored the UI adds a point to the param itself, and the copied
    // state then replaces that count. After the copy the point would be counted on top of the
    // server's score. Without a param in the message the added point stands.
    if (ui && notify.evt != Event::None) ui->onEvent(notify);
    auto* const param = getParam<GuildPvPBattleParam>();
    if (param && notify.param) SynchronizerMem::Copy(*notify.param, *param);
    if (ui) ui->Refresh();
}

void GuildPvPBattleSceneParam::OnGameResult(const GuildPvPBattle_Result& result) {
    takeReward(result.reward, result.rewardMailSent);
    endFight();
    C(returnToField({}));
}

Routine GuildPvPBattleSceneParam::initTest(std::string fieldId) {
    GuildPvP_TestBattle request;
    request.dungeonId = fieldId;
    // Unlike the siege's test, this one waits for the request to finish before it goes on.
    co_await NetMsgExtension::RequestRoutine(request, {});
}

} // namespace game
