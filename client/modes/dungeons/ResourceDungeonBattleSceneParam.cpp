/*
 * Runs a gathering battle on the client. doInit creates the panel and then registers the handlers
 * that turn the server's notices into toasts; save adds difficulty and job to what the base class
 * writes into the field's data.
 */
#include "client/modes/dungeons/ResourceDungeonBattleSceneParam.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/ui/toasts/Toast.h"
#include "data/field/kinds/DungeonData.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/ResourceDungeon.h"

namespace game {

using namespace NetMsg;

AUTHORED(ResourceDungeonBattleSceneParam, BattleSceneParam, difficulty, job)

void ResourceDungeonBattleSceneParam::doInit() {
    ui = createDungeonUI<ResourceDungeonUI>();
    RegisterNetMessageHandlers();
}

void ResourceDungeonBattleSceneParam::RegisterNetMessageHandlers() {
    const auto tell = [](const char* key) { Toast::ShowMsg(Toast::Key(key)); };
    addMsgHandler<ResourceDungeon_AcquireDenialNotify>([=](const auto&) { tell("resourcedungeon.limit"); });
    addMsgHandler<ResourceDungeon_AcquisitionDailyReset>([=](const auto&) { tell("resourcedungeon.reset"); });
    addMsgHandler<ResourceDungeon_Alarm_TimeLeft>([=](const auto&) { tell("resourcedungeon.alertout"); });
    // No scene is loaded here. The callback is only stored, for the load that follows.
    addMsgHandler<ResourceDungeon_Alarm_KickOut>([=](const auto&) {
        UnifiedSceneManager::postLoadCallback = DungeonUI::entrance(BattleType::ResourceDungeon);
        tell("resourcedungeon.out");
    });
}

void ResourceDungeonBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    // The cast is to a reference, so data of another kind throws std::bad_cast before anything is
    // written to it.
    auto& dungeon = dynamic_cast<ResourceDungeonData&>(data);
    dungeon.difficulty = difficulty;
    dungeon.job = job;
}

} // namespace game
