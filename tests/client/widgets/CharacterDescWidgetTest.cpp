/*
 * Checks the panel that describes a hero, and a separate gauge line. A hero goes in through Set,
 * which fills the labels, the skill icons and the abilities; a click on an icon then picks the
 * skill whose text is read. One panel is filled several times over, so the tests mostly ask what
 * stays and what is cleared when Set comes with another hero or with none.
 */
#include "client/widgets/CharacterDescWidget.h"

#include <gtest/gtest.h>

#include "client/texts/SkillDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/monsters/CharacterStatsWidget.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "engine/templates/Templates.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(CharacterDescWidget, IsShownAgain) {
    PlayedField play("Village", "Crusader", 12);
    auto& about = *Templates::make<CharacterDescWidget>("Ui/Widgets/CharacterDescWidget",
                                                        play.ui().mainMenuWindow()->object());
    about.Set(mine().CreateHero());
    const std::string power = about.tmp_battlepower->text;
    about.Show(false);
    // With the label blanked, the power can only come back if Show(true) writes it anew.
    about.tmp_battlepower->setText("");
    about.Show(true);
    EXPECT_EQ(about.tmp_battlepower->text, power);

    std::string story, stated;
    about.onSkillClicked = [&](const SkillData& skill) {
        // Copied inside the callback, since the label must already hold the skill's text when the
        // listener is told.
        story = about.tmp_desc->text;
        stated = SkillDescTool::buildDesc(mine().CreateHero(), skill);
    };
    play.client.frames(2);
    play.client.click(about.skills->getFirstActivated()->get<SkillIconWidget>());
    EXPECT_NE(story, "") << "the text comes first";
    EXPECT_EQ(story, stated);
    EXPECT_EQ(about.tmp_skill->text, "Shield bash");
    const auto isChosen = [&](std::size_t row) {
        return about.skills->Objs()[row]->get<SkillIconWidget>()->chosen->activeSelf();
    };
    EXPECT_TRUE(isChosen(0));
    EXPECT_FALSE(isChosen(1));

    about.Set(mine().CreateHero()); // his hero has found something
    EXPECT_EQ(about.tmp_desc->text, stated) << "he still reads it";
    EXPECT_TRUE(isChosen(0) && about.tmp_skill->object()->active());

    const auto outlaw = mine().CreateHero();
    outlaw->chaoGrade = ChaoGrade::Step_1;
    about.Set(outlaw);
    EXPECT_EQ(about.tmp_chaoName->text, "Outlaw");

    // No hero is allowed: the name is emptied, the chao label hidden and no skill icon left
    // active.
    about.Set(nullptr);
    EXPECT_EQ(about.tmp_name->text, "");
    EXPECT_FALSE(about.tmp_chaoName->object()->activeSelf());
    EXPECT_EQ(about.skills->getFirstActivated(), nullptr);
}

TEST(CharacterDescWidget, NobodyHasAbilities) {
    PlayedField play("Village", "Crusader", 12);
    SceneObject& made =
        *Templates::make("Ui/Widgets/CharacterAbilities", play.ui().mainMenuWindow()->object());
    auto& about = *made.getInTree<CharacterDescWidget>(true);
    // A reference, so that both checks read what the label holds by then.
    const std::string& health = about.abilities->elems[0]->tmp_val->text;
    about.Set(mine().CreateHero());
    EXPECT_NE(health, "0");
    about.Set(nullptr);
    EXPECT_EQ(health, "0");
}

TEST(CharacterStatsWidget, BeginsAnewWhenItIsFull) {
    TestClient client;
    auto& line = *Templates::make<CharacterStatsWidget>("Ui/Widgets/CharacterStat",
                                                        WindowManager::instance()->object());
    line.setStateColors.maxGauge = 100;
    line.setStateColors.stateColors = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}};
    // Each full gauge moves on to the next colour: 150 is one gauge of 100 and a half, so 0.5 in
    // colour 1. An exact multiple stays full in its own colour, as 300 does in colour 2, and 301
    // begins again with colour 0 since there are three.
    const struct {
        float value, gauge;
        std::size_t color;
    } cases[] = {{0, 0, 0},      {80, 0.8f, 0}, {100, 1, 0},    {100.5f, 0.005f, 1},
                 {150, 0.5f, 1}, {300, 1, 2},   {301, 0.01f, 0}};
    for (const auto& [value, gauge, color] : cases) {
        line.SetSlider(value);
        EXPECT_NEAR(line.slider->value(), gauge, 0.0001f) << value;
        EXPECT_EQ(line.slider->fill->object()->get<Graphic>()->color, line.setStateColors.stateColors[color])
            << value;
    }
}

} // namespace
} // namespace game
