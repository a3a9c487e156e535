// Each kind of dungeon, from the way there to its result, against the sample game's server.
#include <gmock/gmock.h>

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/scenes/dungeons/BossDungeonBattleSceneParam.h"
#include "client/battle/scenes/dungeons/ChaosDungeonBattleSceneParam.h"
#include "client/battle/scenes/dungeons/DailyDungeonBattleSceneParam.h"
#include "client/battle/scenes/dungeons/ExpDungeonBattleSceneParam.h"
#include "client/battle/scenes/dungeons/GlobalFieldBattleSceneParam.h"
#include "client/battle/scenes/dungeons/InfTowerBattleSceneParam.h"
#include "client/battle/scenes/dungeons/NormalDungeonBattleSceneParam.h"
#include "client/battle/scenes/dungeons/ResourceDungeonBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/ReadyStart.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/ui/messages/MessageWindow.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/moba/ResourceDungeon.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// In place of the interface: notes which entrances open.
struct Entrances : Object, IMainUI {
    std::vector<BattleType> opened;
    // Initialised before the constructor's body runs, so it still gets the former interface, which
    // the destructor puts back.
    Ref<IMainUI> before = instance;

    Entrances() { instance = this; }
    ~Entrances() override { instance = before; }
    // Only notes the kind and opens nothing, so the test can compare the list with what it
    // expects.
    void openBattle(BattleType type, const std::string&) override { opened.push_back(type); }
    bool isClearing() const override { return false; }
    void openMainMenu() override {}
};

// The battle starts without a kind, and each test chooses its own through enter.
class DungeonScenes : public testing::Test {
protected:
    PlayedBattle play;

    // Waits for the result's window and returns it. ASSERT_TRUE works only in functions that
    // return void, so a window that does not come is merely noted here, and the caller has to
    // check the pointer before using it.
    template <class Window>
    Window* result() {
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<Window>(); }, 15));
        return WindowManager::get<Window>(false);
    }
    int32_t bag(int32_t type) const { return Session::getTeamInfo()->inventory.countMaterial(type); }
    void tell(const NetMsgResult& message) { play.scene().onMsg(message); }
};

// By the request of its window, and back by the result's button.
TEST_F(DungeonScenes, EndWithTheirRewardAndLeadBackToTheirEntrance) {
    const struct {
        BattleType type;
        // True unless a case says otherwise. Only the ChaosDungeon does: its button leads to the
        // village too, but opens no entrance there.
        bool hasEntrance = true;
    } cases[] = {{BattleType::ExpDungeon}, {BattleType::DailyDungeon}, {BattleType::DatingDungeon},
                 {BattleType::BossDungeon}, {BattleType::ChaosDungeon, false}};
    for (const auto& [type, hasEntrance] : cases) {
        SCOPED_TRACE(toText(type));
        play.enter(type);
        ASSERT_TRUE(play.fights());
        // Read before the end, because the reward is already in the bag when the window is there.
        const int64_t gold = Session::getTeamInfo()->getPoint(RewardType::Gold);
        play.end(0);
        auto* const window = result<DungeonResult>();
        ASSERT_TRUE(window);
        EXPECT_GT(Session::getTeamInfo()->getPoint(RewardType::Gold), gold);
        // The dungeon's own interface has gone by the time the result is shown.
        EXPECT_FALSE(play.scene().getUI());
        EXPECT_TRUE(window->success->activeSelf());
        EXPECT_FALSE(window->grid->object()->children().empty());
        EXPECT_FALSE(window->Close()) << "only its button leads on";
        // Made only now, so that the battle was entered with the real interface. It lives for one
        // round: each kind begins with an empty list, and the former interface is back before the
        // next enter.
        Entrances entrances;
        play.client.click(window->Btn_ReturnSuccess);
        play.arrive("Village");
        // After the ExpDungeon the list holds just ExpDungeon; an entrance opened twice would fail
        // here as well.
        EXPECT_EQ(entrances.opened, hasEntrance ? std::vector{type} : std::vector<BattleType>());
    }
}

// Here side 1 wins, whereas the end with 0 above was the player's success. The same window then
// shows its other half, and never both.
TEST_F(DungeonScenes, AreLostToo) {
    play.enter(BattleType::DailyDungeon);
    ASSERT_TRUE(play.fights());
    play.end(1);
    auto* const window = result<DungeonResult>();
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->fail->activeSelf());
    EXPECT_FALSE(window->success->activeSelf());
}

} // namespace
} // namespace game
