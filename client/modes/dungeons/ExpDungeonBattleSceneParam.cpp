/*
 * Starts the experience dungeon and runs its scene on the client. GoToBattle sends the request to
 * start; once the scene exists, doInit creates the interface and registers for the result message,
 * and doStartArea then announces the first area. initTest enters the same dungeon without the
 * window, by giving the account what it needs first.
 */
#include "client/modes/dungeons/ExpDungeonBattleSceneParam.h"

#include "battle/params/DungeonKinds.h"
#include "client/ui/windows/Ask.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/tickets/Tickets.h"

namespace game {

using namespace NetMsg;

AUTHORED(ExpDungeonBattleSceneParam, BattleSceneParam)

static ExpDungeon_StartBattle startOf(const std::string& id, int32_t difficulty) {
    ExpDungeon_StartBattle request;
    request.dungeonId = id;
    request.difficulty = difficulty;
    return request;
}

void ExpDungeonBattleSceneParam::GoToBattle(const std::string& id, int32_t difficulty) {
    if (Data::FieldTable()->Get(id)) ask(WindowManager::instance(), startOf(id, difficulty));
}

void ExpDungeonBattleSceneParam::doInit() {
    // Must come before the use of ui below, because begin creates it. It may still be null when
    // nobody sees the battle.
    begin<ExpDungeon_Result::Result>(DungeonUI::entrance(battleType()));
    const int32_t difficulty = getParam<ExpDungeonBattleParam>()->difficulty;
    // The number of areas follows from the difficulty, which counts from 0: difficulty 0 shows
    // 1/1, difficulty 2 shows 1/3.
    if (ui) ui->setArea(1, difficulty + 1);
}

// This dungeon has no tasks to show, and names stay visible between its areas.
Routine ExpDungeonBattleSceneParam::doStartArea(int32_t area, AreaStartedNotify notify) {
    // Only for the log. It is negative if the start tick has already passed.
    const float wait = GameTime::ticksToSec(notify.startTick - GameTime::GetGameTick());
    Logger::Info(format("doStartArea {0} {1}", area, wait));
    // Areas count from 0 here, unlike in the label, and only the first has the ready and start
    // display.
    if (area == 0) showReadyStart(notify.startTick);
    co_await nextFrame();
}

Routine ExpDungeonBattleSceneParam::initTest(std::string fieldId) {
    // The order matters: the crystals for the price come first, then the tickets bought with them,
    // then the start. Each request is awaited before the next is sent.
    CheatPoint crystals;
    crystals.type = RewardType::Crystal;
    crystals.count = Data::GameParameters()->expDungeon.tickets->resetPrice;
    co_await NetMsgExtension::RequestRoutine(crystals, {});
    AddPaidTickets tickets;
    tickets.contentType = ContentType::Battle_ExpDungeon;
    co_await NetMsgExtension::RequestRoutine(tickets, {});
    co_await NetMsgExtension::RequestRoutine(startOf(fieldId, 0), {});
}

} // namespace game
