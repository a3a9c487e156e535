/*
 * Checks two small widgets: one that shows or hides its object by the stage the program runs at,
 * and a tab that hands its reward type to a callback when clicked.
 */
#include "client/inventory/icons/TabMenuPointType.h"
#include "client/widgets/UIActivator.h"
#include "core/settings/BuildSetting.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(UIActivator, ShowsPartsInSomeEditionsOnly) {
    TestEngine engine;
    const BuildStage here = BuildSetting::runtimeStage();
    // Has to differ from here, even when here is WORKSHOP itself.
    const BuildStage other = here == BuildStage::WORKSHOP ? BuildStage{99} : BuildStage::WORKSHOP;
    const auto isShown = [](std::vector<BuildStage> stages, bool controlDefault) {
        // Made inactive, so that the activator's fields are filled in before setActive(true) wakes
        // it.
        auto* const part = new SceneObject("part", nullptr, false);
        auto* const activator = part->add<UIActivator>();
        activator->targetOnStages = std::move(stages);
        activator->controlDefault = controlDefault;
        part->setActive(true);
        return part->activeSelf();
    };
    // A listed stage gives controlDefault and an unlisted one its opposite, so an empty list with
    // false shows the part.
    EXPECT_TRUE(isShown({here}, true));
    EXPECT_FALSE(isShown({other}, true));
    EXPECT_FALSE(isShown({other, here}, false));
    EXPECT_TRUE(isShown({other}, false));
    EXPECT_TRUE(isShown({}, false));
}

TEST(TabMenuPointType, TellsItsPoints) {
    TestClient client;
    auto* const tab = Templates::make<TabMenuPointType>("TabMenuPointType", client.canvas());
    std::string chosen;
    for (const RewardType type : {RewardType::Gold, RewardType::Level}) { // the second one has no picture
        tab->Set(type, type == RewardType::Gold, [&](RewardType points) { chosen += toText(points) + " "; });
        EXPECT_EQ(tab->selected(), type == RewardType::Gold);
        client.frames(1);
        client.click(tab);
    }
    EXPECT_EQ(chosen, "Gold Level ");
    // A tab without a callback must bear a click.
    tab->Set(RewardType::Gold, false, nullptr);
    client.click(tab);
}

} // namespace
} // namespace game
