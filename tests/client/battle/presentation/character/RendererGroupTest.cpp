/*
 * Fading a model through RendererGroup must not touch what others share. The model's mesh parts
 * all wear one material, so a fade has to give them materials of their own, while particles and
 * whatever hangs below them keep the shared one. Refresh collects the parts, SetAlpha and
 * ShowShadow act on them, and release undoes both.
 */
#include "client/battle/presentation/character/RendererGroup.h"

#include "engine/scene/Particles.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(RendererGroup, FadesAModelAndGivesItsPartsBackAsTheyCame) {
    TestEngine engine;
    Shader woven;
    Material cloth;
    cloth.shader = &woven;
    SceneObject* const model = SceneObject::create("model");
    const auto add = [&](const char* name) {
        auto* const part = SceneObject::create(name, model)->add<MeshRenderer>();
        part->materials = {&cloth};
        return part;
    };
    MeshRenderer* const body = add("body");
    // The star is a MeshRenderer like the body, so its place below particles is what exempts it,
    // not its own type.
    auto* const glow = SceneObject::create("glow", body->object())->add<Particles>();
    glow->materials = {&cloth};
    auto* const star = SceneObject::create("star", glow->object())->add<MeshRenderer>();
    star->materials = {&cloth};
    const auto alpha = [](const Renderer* part) { return part->material()->number("_Alpha"); };

    RendererGroup group;
    group.Refresh(*model);
    EXPECT_EQ(body->material(), &cloth) << "a solid one shares it";
    group.SetAlpha(0.5f);
    // The second value replaces the first: 0.3 is expected, not 0.5 times 0.3.
    group.SetAlpha(0.3f);
    group.ShowShadow(false);
    EXPECT_EQ(alpha(body), 0.3f);
    EXPECT_NE(body->material()->shader, &woven);
    EXPECT_FALSE(body->castsShadows);
    EXPECT_EQ(glow->material(), &cloth);
    EXPECT_EQ(star->material(), &cloth) << "the next one who has that effect wants to see it";
    EXPECT_FALSE(cloth.has("_Alpha")) << "others wear it too";

    // A part added during a fade is untouched until the next Refresh, which gives it the alpha and
    // shadow already set.
    MeshRenderer* const hat = add("hat");
    EXPECT_TRUE(hat->castsShadows);
    group.Refresh(*model);
    EXPECT_EQ(alpha(hat), 0.3f);
    EXPECT_FALSE(hat->castsShadows);

    group.release();
    for (const MeshRenderer* const part : {body, hat}) {
        EXPECT_EQ(part->material()->shader, &woven);
        EXPECT_EQ(alpha(part), 1);
        EXPECT_TRUE(part->castsShadows);
    }
    EXPECT_EQ(group.GetAlpha(), 0.3f) << "for what comes next";
}

} // namespace
} // namespace game
