/*
 * Checks how a stage turns cells into positions and back, and how the selector finds the stage for
 * a battle and starts it. The selector is driven through static state: a test sets fieldId, then
 * either asks for the stage directly or calls init and lets frames pass until a scene exists. That
 * state and the running scene outlive a test, so the fixture clears both at the end.
 */
#include "client/battle/view/stage/BattleStage.h"

#include <gmock/gmock.h>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "core/generic/EventLink.h"
#include "core/settings/BuildSetting.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

BattleStage* addStage(const std::string& fieldId, std::vector<BuildStage> editions = {}) {
    auto* const stage = SceneObject::create("stage " + fieldId)->add<BattleStage>();
    stage->fieldId = fieldId;
    stage->buildStages = std::move(editions);
    return stage;
}

TEST(BattleStage, CellsLieAroundItsPlace) {
    TestEngine engine;
    const BattleStage& stage = *addStage("");
    // Cells are one metre wide and positions are their middles. Twelve cells across the place run
    // from -5.5 to 5.5, twenty along it from -9.5 to 9.5.
    EXPECT_EQ(stage.convertToScreenPos(0, 0), Vector3(-5.5f, 0, -9.5f));
    EXPECT_EQ(stage.convertToScreenPos(11, 19), Vector3(5.5f, 0, 9.5f));
    // Fractions are cut towards zero: -6.5 + 6 is -0.5 and gives cell 0, while -7.5 + 6 is -1.5
    // and gives -1. So a place up to a metre before the first cell still counts as that cell.
    EXPECT_EQ(stage.convertToGridPos({-6.5f, 0, -10.5f}), Tuple2(0, 0));
    EXPECT_EQ(stage.convertToGridPos({-7.5f, 0, -11.5f}), Tuple2(-1, -1));
    stage.object()->setPosition({100, 0, 50});
    // Moved and turned, a stage has to undo both on the way back to the grid.
    stage.object()->setRotation(Quaternion::Euler(0, 90, 0));
    for (const auto& [x, y] : {std::pair(0, 0), {11, 19}, {3, 14}}) {
        EXPECT_EQ(stage.convertToGridPos(stage.convertToScreenPos(x, y)), Tuple2(x, y));
    }
}

// --- Which stage is played ---

class BattleStageSelectorTest : public testing::Test {
protected:
    ~BattleStageSelectorTest() override {
        // The tests that merely choose a stage never start a scene, so there may be none to
        // destroy.
        if (BattleScene::instance()) BattleScene::instance()->destroy(false);
        BattleStageSelector::StaticInit();
    }

    static BattleStage* choose(const std::string& fieldId) {
        BattleStageSelector::fieldId = fieldId;
        BattleStage* const found =
            SceneObject::create("selector")->add<BattleStageSelector>()->GetBattleStage();
        // Choosing uses the id up, so it has to be set before each call.
        EXPECT_EQ(BattleStageSelector::fieldId, "");
        return found;
    }

    TestClient client;
    const SampleData data;
    const BuildStage own = BuildSetting::runtimeStage();
    // Whichever edition the tests run as, this is a different one.
    const BuildStage other = own == BuildStage::FIR ? BuildStage::HOLLY : BuildStage::FIR;
};

TEST_F(BattleStageSelectorTest, PrefersTheFieldThenItsEditionThenWhatIsActive) {
    // The order of these matters: first is the earliest stage that is not bound to another
    // edition, which makes it the last resort below.
    BattleStage* const foreign = addStage("Meadow", {other});
    BattleStage* const first = addStage("Camp");
    BattleStage* const meadow = addStage("Meadow");
    BattleStage* const special = addStage("Meadow", {other, own});
    // Three stages are for Meadow. One names the running edition and beats the one that names
    // none, while the one for another edition does not count.
    EXPECT_EQ(choose("Meadow"), special);
    for (const BattleStage* each : {foreign, first, meadow}) EXPECT_FALSE(each->object()->active());
    EXPECT_TRUE(special->object()->active());

    // It has to be gone at once, or the next choice would still find it.
    special->object()->destroyNow();
    EXPECT_EQ(choose("Meadow"), meadow);
    EXPECT_EQ(choose("Den"), meadow) << "the active one";
    meadow->object()->setActive(false);
    foreign->object()->setActive(true);
    // The stage that is active now belongs to another edition, so it is passed over and switched
    // off, and the first usable one is taken although it was inactive.
    EXPECT_EQ(choose("Den"), first);
    EXPECT_FALSE(foreign->object()->active());
}

// A battle may have left the game's time standing still.
TEST_F(BattleStageSelectorTest, StartsTheStageThatComesLater) {
    FrameLoop::timeScale = 0;
    BattleStageSelector::fieldId = "Meadow";
    BattleStageSelector::init();
    // With no stage to be found, the selector keeps waiting and starts nothing.
    client.frames(5);
    EXPECT_FALSE(BattleScene::instance());
    Templates::addFile("Scenes/Meadow",
                       "stage: BattleStage\n  fieldId Meadow\n  eye: Camera, BattleCamera\n"
                       "  Timeline:\n    farewell:\neye: Camera\n");
    Scenes::load("Meadow");
    const LogCapture log; // there is no such field
    client.frames(10);
    ASSERT_TRUE(BattleStage::instance());
    EXPECT_EQ(BattleScene::battleStage, BattleStage::instance());
    EXPECT_TRUE(BattleScene::instance());
    // Two cameras are called eye. The one inside the stage is used, the one beside it is removed.
    EXPECT_EQ(BattleCamera::instance()->object()->parent(), BattleStage::instance()->object());
    EXPECT_FALSE(Scenes::findPath("eye")) << "another camera";
    EXPECT_FALSE(Scenes::findObject("farewell")) << "until it is played";
    EXPECT_FALSE(Scenes::findObject("selector"));
    EXPECT_THAT(log.lines(), testing::Contains("fieldData is null, fieldId:Meadow"));
}

// The server may send the hero on at once.
TEST_F(BattleStageSelectorTest, StartsAnotherBattleWhereOneHasJustBegun) {
    const LogCapture log; // there is no such field
    addStage("Meadow");
    const auto begin = [] {
        BattleStageSelector::fieldId = "Meadow";
        BattleStageSelector::init();
    };
    begin();
    {
        // The link fires inside the frame that starts the scene, so the scene is destroyed and the
        // next one asked for before that frame is over. The block ends the link, or it would do
        // the same to the second battle.
        const EventLink server(FrameLoop::placing, [&] {
            ASSERT_TRUE(BattleScene::instance());
            BattleScene::instance()->destroy(true);
            begin();
        });
        client.frames(1);
    }
    // At this point the first scene is gone and the second has not begun, which proves that the
    // one found later is new.
    EXPECT_FALSE(BattleScene::instance());
    client.frames(5);
    EXPECT_TRUE(BattleScene::instance());
}

} // namespace
} // namespace game
