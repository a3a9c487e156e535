/*
 * Checks that the mood's rim colours reach the figures that receive them, and that its ambient
 * light is used only when it is asked for. apply() passes both on, and a later change of the rim
 * type takes effect at once.
 */
#include "client/battle/presentation/mood/MoodConfig.h"

#include "client/battle/presentation/mood/RimLightReceiver.h"
#include "engine/scene/Lighting.h"
#include "engine/scene/Renderer.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(MoodConfig, LightsWhatTheStageSays) {
    TestEngine engine;
    SceneObject* const figure = SceneObject::create("figure");
    auto* const body = figure->add<SkinnedRenderer>();
    Material skin;
    body->materials = {&skin};
    auto* const rims = figure->add<RimLightReceiver>();
    const auto rim = [&] { return body->material()->color("_RimColor"); };
    EXPECT_EQ(rim(), Color(0, 0, 0, 1));

    const Color before = Lighting::now.ambient, red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    MoodConfig& mood = MoodConfig::instance();
    mood.rimColors = {red, blue};
    mood.ambientLight = blue;
    mood.apply();
    EXPECT_EQ(rim(), red);
    EXPECT_EQ(Lighting::now.ambient, before);
    rims->setRimType(1);
    EXPECT_EQ(rim(), blue);
    // There are two colours, so 3 is out of range and falls back to the first one.
    rims->setRimType(3);
    EXPECT_EQ(rim(), red);
    mood.applyAmbient = true;
    mood.apply();
    EXPECT_EQ(Lighting::now.ambient, blue);
    // The lighting is global and would outlast this test.
    Lighting::now = {};
}

} // namespace
} // namespace game
