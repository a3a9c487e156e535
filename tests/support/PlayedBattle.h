#pragma once

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "tests/support/PlayedField.h"

namespace game {

class Course;

// A player in a battle of any type, with all that the client shows of it. The sample game has a field for
// each:
//
//     PlayedBattle play(BattleType::ExpDungeon); // his first area is about to begin
//     EXPECT_TRUE(play.fights());
//     play.end(0);                               // the server tells the result; 0 is the player's side
//     EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<DungeonResult>(); }, 20));
//     play.leave();                              // he is back in his field
class PlayedBattle : public PlayedField {
public:
    PlayedBattle() : PlayedField("Village") {}
    PlayedBattle(const char* race, int32_t level) : PlayedField("Village", race, level) {}
    explicit PlayedBattle(BattleType type, const char* race = "Crusader", int32_t level = 1);

    void enter(BattleType type, bool watches = false); // from anywhere, also only to watch others
    void joinGuild(); // the Wanderers, unless he has one; battles of guilds begin with it
    void leave();
    bool fights(); // waits until the areas' preparations are over
    void end(int32_t winTeamFlag);

    // What decides at the client, and at the server.
    template <class Param = BattleSceneParam>
    Param& scene() const {
        return dynamic_cast<Param&>(*BattleController::instance()->sceneParam);
    }
    Course& course();

private:
    static std::string fieldOf(BattleType type);
};

} // namespace game
