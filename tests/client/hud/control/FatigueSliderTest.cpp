/*
 * Checks the fatigue gauge and its pop-up: how full the gauge is for a given fatigue, when the
 * pop-up goes, whether it can be tapped beside other controls, and when the slider is absent. The
 * tests write the team's fatigue or the game parameters directly, run some frames and then read
 * the widgets.
 */
#include "client/hud/control/FatigueSlider.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Screen.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(FatigueSlider, TellsWhatTheHeroGainsWhileHeIsTired) {
    TestClient client;
    const SampleData data;
    auto& tired = *Templates::make<FatigueSlider>("Ui/Combat/FatigueSlider", client.canvas());
    float& fatigue = Session::getTeamInfo()->team.battleFatigue;
    const float most = Data::GameParameters()->fatigueMax;
    // The gauge shows what is left, 1 - now / most: half the highest fatigue gives 0.5. At the
    // highest and beyond, the result is held at 0.01 and does not fall to zero.
    const std::pair<float, float> cases[] = {{0, 1}, {most / 2, 0.5f}, {most, 0.01f}, {most * 2, 0.01f}};
    for (const auto& [now, shown] : cases) {
        fatigue = now;
        client.frames(1);
        EXPECT_FLOAT_EQ(tired.gaugeImg->fill, shown) << now;
    }
    fatigue = most * 2;
    client.click(tired.Btn_showPopUp);
    EXPECT_TRUE(tired.objPopup->active());
    EXPECT_THAT(tired.detailText->text, testing::HasSubstr(">-" + toText(static_cast<int32_t>(most)) + "<"));
    EXPECT_THAT(tired.detailText->text, testing::HasSubstr(">worn out<"));
    tired.object()->setActive(false); // a window covers it for a moment
    // The pop-up is still open while it is hidden for 5 frames; the 100 afterwards must suffice
    // for it to close.
    client.frames(5);
    tired.object()->setActive(true);
    client.frames(100);
    EXPECT_FALSE(tired.objPopup->active());
}

// On an upright phone the map and the way home stand there.
TEST(FatigueSlider, TellsItAboveWhatStandsBesideIt) {
    PlayedField play("Village");
    Screen::resize(720, 1280);
    play.client.frames(2);
    for (const FatigueSlider* const each : play.control().object()->allInTree<FatigueSlider>()) {
        play.client.click(each->Btn_showPopUp);
        play.client.frames(2);
        EXPECT_TRUE(Pointer::reaches(*each->objPopup));
        play.client.click(each->objPopup); // it goes
    }
    // The size belongs to the whole process, not to this field, so it is put back for later tests.
    Screen::resize(1280, 720);
}

// Where being tired changes nothing there is nothing to tell.
TEST(FatigueSlider, IsAbsentWhereItMakesNoDifference) {
    TestClient client;
    const SampleData data;
    auto& rules = changeable(*Data::GameParameters());
    const float most = std::exchange(rules.fatigueMax, 0.0f);
    auto& tired = *Templates::make<FatigueSlider>("Ui/Combat/FatigueSlider", client.canvas());
    client.frames(1);
    EXPECT_FLOAT_EQ(tired.gaugeImg->fill, 0.01f) << "without a highest fatigue it is empty";
    // An experience rate of 1 in each state costs the hero nothing, which ends the support for the
    // battle kind but not for the other.
    for (auto& each : rules.fatigueState) each.expRate = 1;
    EXPECT_FALSE(FatigueSlider::SupportFatigue(FatigueSlider::FatigueType::Battle));
    EXPECT_TRUE(FatigueSlider::SupportFatigue(FatigueSlider::FatigueType::Resrc));
    auto& useless = *Templates::make<FatigueSlider>("Ui/Combat/FatigueSlider", client.canvas());
    EXPECT_FALSE(useless.object()->active());
    rules.fatigueMax = most;
}

} // namespace
} // namespace game
