#include "client/battle/presentation/character/RendererGroup.h"

#include "engine/scene/Particles.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(RendererGroup, FadesAModelAndGivesItsPartsBackAsTheyCame) {
    TestEngine engine;
    Material cloth, glass;
    glass.set(Material::mainColor, Color{1, 0, 0, 0.5f});
    SceneObject* const model = SceneObject::create("model");
    const auto add = [&](const char* name, Material& material) {
        auto* const part = SceneObject::create(name, model)->add<MeshRenderer>();
        part->materials = {&material};
        return part;
    };
    MeshRenderer* const body = add("body", cloth);
    auto* const glow = SceneObject::create("glow", body->object())->add<Particles>();
    glow->materials = {&cloth};

    RendererGroup group;
    group.Refresh(*model);
    group.SetAlpha(0.5f);
    group.ShowShadow(false);
    EXPECT_EQ(body->material()->color().a, 0.5f);
    EXPECT_FALSE(body->castsShadows);
    EXPECT_EQ(glow->material(), &cloth);
    EXPECT_EQ(cloth.color().a, 1) << "others wear it too";

    MeshRenderer* const visor = add("visor", glass);
    EXPECT_EQ(visor->material(), &glass);
    group.Refresh(*model);
    EXPECT_EQ(visor->material()->color().a, 0.25f);
    group.SetAlpha(1);
    EXPECT_EQ(visor->material(), &glass);

    group.SetAlpha(0);
    group.release();
    for (const auto& [part, own] : {std::pair(body, &cloth), std::pair(visor, &glass)}) {
        EXPECT_EQ(part->material(), own);
        EXPECT_TRUE(part->castsShadows);
    }
}

} // namespace
} // namespace game
