/*
 * Sets up the battle scene of a guild raid and acts on what the server reports there. doInit
 * creates the UI and registers two handlers: one hands each damage ranking to its widget, the
 * other ends the battle through OnGameResult. initTest is a separate way in, which finds or
 * creates a raid for a field and then asks to enter it.
 */
#include "client/modes/guilds/GuildRaidBattleSceneParam.h"

#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/net/NetMsgExtension.h"
#include "engine/templates/Authored.h"
#include "messages/battle/States.h"
#include "messages/guildbattles/GuildRaids.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildRaidBattleSceneParam, BattleSceneParam)

void GuildRaidBattleSceneParam::doInit() {
    ui = createDungeonUI<GuildRaidDungeonUI>();
    addMsgHandler<GuildRaidBattleResult>([this](const auto& result) { OnGameResult(result); });
    addMsgHandler<DamageRanking>([this](const auto& ranking) {
        if (ui) ui->damageRankWidget->Set(ranking.elems);
    });
}

void GuildRaidBattleSceneParam::OnGameResult(const GuildRaidBattleResult& result) {
    if (ui) ui->setAreaEnd(); // whichever raid of the guild has ended
    const auto* const raid = dynamic_cast<const GuildRaidBattleParam*>(battleParam());
    // The result of another raid gets no further than the UI above: the pet stays visible and no
    // result is shown.
    if (!raid || raid->raidId != result.raidId) return;
    PetProxy* const pet = worldProxy()->heroPet();
    if (pet && pet->character()) pet->character()->showModel(false);
    showResult(result.winTeamFlag == myTeamFlag(), GuildReturn::toRaids);
}

// Leads into the guild's raid in that field, or into a new one.
Routine GuildRaidBattleSceneParam::initTest(std::string fieldId) {
    const auto enter = [](const GuildRaidSchema& raid) {
        EnterGuildRaidBattle request;
        request.raidId = raid.Id;
        NetMsgExtension::Request(request);
    };
    // The first raid found in that field is entered, and the return skips the creation below. A
    // new raid is entered only when the reply brings its info.
    co_await NetMsgExtension::RequestRoutine(GetGuildRaidList(), [=](const GetGuildRaidList::Result& found) {
        for (const auto& raid : found.list) {
            if (raid && raid->fieldId == fieldId) return enter(*raid);
        }
        CreateGuildRaid request;
        request.fieldId = fieldId;
        NetMsgExtension::Request(request, [=](const CreateGuildRaid::Result& made) {
            if (made.info) enter(*made.info);
        });
    });
}

} // namespace game
