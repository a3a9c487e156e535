/*
 * Checks the texts for gained experience and points on a widget whose labels are put together by
 * hand.
 */
#include "client/hud/ExpGainWidget.h"

#include "client/inventory/rewards/RewardEntries.h"
#include "data/rewards/RewardType.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(ExpGainWidget, TellsWhatIsGained) {
    TestClient client;
    SceneObject* const lines = SceneObject::create("lines", client.canvas());
    auto* const widget = lines->add<ExpGainWidget>();
    widget->expLabel = SceneObject::create("exp", lines)->add<Label>();
    widget->point = Templates::make<RewardWidget_Point>("Ui/Widgets/RewardWidget_Point", lines);
    // The amount stays 1,234,567 at each rate. A rate of 1 adds nothing behind it, while 0.5 adds
    // 50% in red.
    const std::pair<float, const char*> cases[] = {{1.f, "EXP +1,234,567"},
                                                   {0.5f, "EXP +1,234,567 <color=#ff0000>(50%)"},
                                                   {1.5f, "EXP +1,234,567 <color=#ff0000>(100%)"}};
    for (const auto& [rate, text] : cases) {
        widget->AddExp(1'234'567, rate);
        EXPECT_EQ(widget->expLabel->text, text);
    }
    widget->AddPoint(RewardType::Gold, 1500);
    // A gain of zero must leave the label alone, or it would wipe out the 1,500 written just
    // before.
    widget->AddPoint(RewardType::Crystal, 0);
    EXPECT_EQ(widget->point->amount->text, "1,500");
}

} // namespace
} // namespace game
