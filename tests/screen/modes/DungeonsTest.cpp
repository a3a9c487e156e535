/*
 * Enters the kinds of dungeons, brings them to the moment worth seeing and looks at what they add
 * to the screen. Some moments come from play, such as walking or waiting for a dialog, others are
 * set by hand on the widgets, such as a wave or a lost result. Results follow from ending the
 * battle and waiting until the window of that dungeon is open. One session can go through several
 * dungeons, since entering the next one takes it out of the last.
 */
#include "client/hud/MainUI.h"
#include "client/hud/popups/items/GetItemPopUp.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/dungeons/NormalDungeonBattleSceneParam.h"
#include "client/modes/tower/InfTowerBattleSceneParam.h"
#include "client/widgets/popups/BattleWavePopup.h"
#include "records/team/items/MaterialSchema.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// What each kind of dungeon shows beside the usual interface.
TEST(Dungeons, ShowTheirTimesAndWaves) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // All eight are entered in one session and seen by one window. A dungeon that does not come to
    // its fight ends the test, and those after it are not looked at.
    for (const auto& [type, name] : {std::pair(BattleType::ExpDungeon, "dungeon-exp"),
                                     std::pair(BattleType::InfTowerDungeon, "dungeon-tower"),
                                     std::pair(BattleType::ChaosDungeon, "dungeon-chaos"),
                                     std::pair(BattleType::ResourceDungeon, "dungeon-resources"),
                                     std::pair(BattleType::GlobalField, "dungeon-globalfield"),
                                     std::pair(BattleType::QuestDungeon_Defense, "dungeon-defense"),
                                     std::pair(BattleType::QuestDungeon_SingleBoss, "dungeon-singleboss"),
                                     std::pair(BattleType::BossDungeon, "dungeon-boss")}) {
        play.enter(type);
        ASSERT_TRUE(play.fights());
        play.client.frames(45);
        // The wave is announced by hand, as the second of three, so the picture does not depend on
        // how far the fight has come. The remaining 15 frames bring it onto the screen.
        if (type == BattleType::ExpDungeon) play.ui().popups->battleWave->ShowWave(2, 3);
        if (type == BattleType::BossDungeon) play.scene().getUI()->onWatchingChanged(play.world().getHero());
        play.client.frames(15);
        // Such a popup would lie over the picture, so the look waits until none is found in the
        // scenes.
        play.client.until([] { return !Scenes::find<GetItemPopUp>(); }, 10); // finds on their way up
        window.lookUprightToo(name);
    }
}

// Where a stay costs time, a clock counts it.
TEST(Dungeons, CountTheTimeOfTheStay) {
    PlayedBattle play(BattleType::NormalDungeon);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(2);
    window.lookUprightToo("dungeon-normal");
}

// Behind the gate there is light as soon as the hero comes.
TEST(Dungeons, LightUpBeforeTheOgre) {
    PlayedBattle play(BattleType::BossDungeon);
    // Made before the table is loaded and kept in a variable, so it lives until the end of the
    // test and not just for one line.
    const TestTexts texts;
    TestTexts::load<DialogTable>();
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    play.client.frames(60);
    window.lookUprightToo("dungeon-boss-way");
    // The look before this step shows the way while the hero is still at the start, the one after
    // it the same place once he has come. Both wait 60 frames, so what differs comes from the
    // walk.
    play.walkTo({18.5f, 0, 10});
    play.client.frames(60);
    window.lookUprightToo("dungeon-boss-lights");
    play.end(0);
    // 270 frames, far more than elsewhere in this test, as the look is meant for what follows the
    // victory and not for the moment of it.
    play.client.frames(9 * 30);
    window.lookUprightToo("dungeon-boss-won");
}

TEST(Dungeons, TeachTheFirstSteps) {
    PlayedBattle play(BattleType::TutorialDungeon);
    const TestTexts texts;
    TestTexts::load<DialogTable>();
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(30);
    window.lookUprightToo("tutorial-opening");
    // The scene hands out its interface by a general type. The cast reaches the one of the
    // tutorial, whose dialog is waited for below, and would give null in another kind of battle.
    const auto* const lessons = dynamic_cast<TutorialDungeonUI*>(play.scene().getUI());
    // The first lesson opens in its own time, so its dialog is waited for before the other one is
    // checked.
    EXPECT_TRUE(play.client.until([&] { return lessons->dlg->activeSelf(); }, 15));
    play.client.frames(15);
    EXPECT_TRUE(play.ui().dialogRightTop()->isBusy()) << "the blacksmith says what to do as well";
    window.lookUprightToo("tutorial-move");
}

TEST(Dungeons, TellTheirResults) {
    PlayedBattle play(BattleType::DailyDungeon);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    ASSERT_TRUE(play.fights());
    play.end(0);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<DungeonResult>(); }, 15));
    play.client.frames(20);
    window.lookUprightToo("result-won");
    // The window that is already open is filled anew as a defeat, which spares a second battle. So
    // this must come after the look at the victory.
    WindowManager::get<DungeonResult>(false)->Set(false, false, nullptr, {});
    play.client.frames(2);
    window.lookUprightToo("result-lost");

    play.enter(BattleType::NormalDungeon);
    auto won = std::make_shared<RewardInfo>();
    // Three of the material with number 1, so that the result has something to list.
    won->materials.edit().push_back(std::make_shared<MaterialSchema>(0, 1, 3));
    // The reward is put into the scene of the battle before the end is called, because the result
    // is built from what the scene holds by then.
    play.scene<NormalDungeonBattleSceneParam>().accumedReward = won;
    play.end(0);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<NormalDungeonResult>(); }, 15));
    play.client.frames(20);
    window.lookUprightToo("result-normal");

    play.enter(BattleType::InfTowerDungeon);
    ASSERT_TRUE(play.fights());
    play.end(0);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<InfTowerDungeonResult>(); }, 15));
    play.client.frames(20);
    window.lookUprightToo("result-tower");
}

} // namespace
} // namespace game
