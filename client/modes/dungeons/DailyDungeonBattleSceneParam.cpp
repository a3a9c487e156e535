/*
 * Enters the daily dungeon and sets up the scenes of the daily and the dating kind. GoToBattle
 * only asks the server to start; doInit then begins the scene with the result message of its own
 * kind. The test start picks a difficulty by hand and takes the same way in.
 */
#include "client/modes/dungeons/DailyDungeonBattleSceneParam.h"

#include "client/ui/messages/TestSelectWindow.h"
#include "client/ui/windows/Ask.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/DatingDungeon.h"

namespace game {

using namespace NetMsg;

AUTHORED(DailyDungeonBattleSceneParam, BattleSceneParam, day, optional(boss))
AUTHORED(DatingDungeonBattleSceneParam, BattleSceneParam, optional(boss))

// --- Daily ---

void DailyDungeonBattleSceneParam::GoToBattle(const std::string& id, int32_t difficulty) {
    // An unknown id ends here, with no request and no message to the player.
    if (!Data::FieldTable()->Get(id)) return;
    DailyDungeon_StartBattle request;
    request.dungeonId = id;
    request.difficulty = difficulty;
    ask(WindowManager::instance(), request);
}

void DailyDungeonBattleSceneParam::doInit() {
    begin<DailyDungeon_Result::Result>(DungeonUI::entrance(battleType()));
}

void DailyDungeonBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    // The cast throws std::bad_cast for field data of another kind.
    dynamic_cast<DailyDungeonData&>(data).day = day;
}

Routine DailyDungeonBattleSceneParam::initTest(std::string fieldId) {
    // The value is shared between the window's callback and the wait below. The options run from 0
    // to 4, so -1 can stand for no choice yet.
    const auto difficulty = std::make_shared<int32_t>(-1);
    std::vector<TestSelectWindow::Option<int32_t>> options;
    for (int32_t each = 0; each < 5; ++each) options.push_back({toText(each), each});
    TestSelectWindow::Show<int32_t>("", options, [=](const int32_t& chosen) { *difficulty = chosen; });
    // The routine goes on only once an option has been chosen.
    co_await until([=] { return *difficulty != -1; });
    GoToBattle(fieldId, *difficulty);
}

// --- Dating ---

void DatingDungeonBattleSceneParam::doInit() {
    // Apart from the result type this matches the daily kind, as both get their entrance from
    // battleType().
    begin<DatingDungeon_Result>(DungeonUI::entrance(battleType()));
}

} // namespace game
