/*
 * Checks how materials are changed on the renderers beneath one figure, along with box outlines,
 * render targets sized from the screen and particles cut off at the edge of a list. The fixture
 * hangs three renderers under the figure, and they start out sharing one gold material. Tests can
 * therefore look at gold afterwards to see whether a change leaked out of the figure.
 */
#include "client/ui/rendering/RendererHelper.h"

#include <gtest/gtest.h>

#include "client/ui/rendering/UIParticleClip.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Line.h"
#include "engine/scene/Particles.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class RendererHelperTest : public testing::Test {
protected:
    TestEngine engine;
    Material gold, silver;
    SceneObject* figure = SceneObject::create("figure");
    MeshRenderer* body = add<MeshRenderer>("body");
    MeshRenderer* cape = add<MeshRenderer>("cape");
    Particles* sparks = add<Particles>("sparks");

    template <class T>
    T* add(const std::string& name) {
        // The object goes under figure, which is how ApplyMaterials finds the renderer later.
        // Members are initialised in order of declaration, so figure has to stay above the
        // renderers.
        T* renderer = SceneObject::create(name, figure)->add<T>();
        renderer->materials = {&gold};
        return renderer;
    }
};

TEST_F(RendererHelperTest, ChangesTheMaterialsOfAFigureAlone) {
    // An inactive object is passed over, so cape keeps the shared gold in both rounds below.
    cape->object()->setActive(false);
    RendererHelper::ApplyMaterials(*figure, [](Material& material) { material.set("_Alpha", 0.5f); });
    EXPECT_EQ(body->material()->number("_Alpha"), 0.5f);
    EXPECT_EQ(sparks->material()->number("_Alpha"), 0.5f);
    EXPECT_EQ(cape->material(), &gold);
    EXPECT_FALSE(gold.has("_Alpha"));

    RendererHelper::ApplyMaterials(*figure, [this](Material*) { return &silver; });
    EXPECT_EQ(body->material(), &silver);
    EXPECT_EQ(cape->material(), &gold);
    EXPECT_FALSE(RendererHelper::ApplyMaterials(*figure, RendererHelper::Apply()));
}

TEST_F(RendererHelperTest, OutlinesABoxForAFrame) {
    // The second vector holds half sizes: x runs from 1 - 1 = 0 to 1 + 1 = 2, and y begins at 2 -
    // 1 = 1. The depth of 9 plays no part, as the outline lies flat at z 3.
    RendererHelper::DrawBounds({{1, 2, 3}, {1, 1, 9}});
    const auto lines = Scenes::all<Line>();
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(lines[0]->points, (std::vector<Vector3>{{0, 1, 3}, {2, 1, 3}}));
    engine.frames(2);
    EXPECT_TRUE(Scenes::all<Line>().empty());
}

TEST_F(RendererHelperTest, ReplacesRenderersOfOneKind) {
    RendererHelper::Renderers all{body, sparks, cape};
    RendererHelper::DoFilter<Particles>(all, [this](Particles*) { return body; });
    EXPECT_EQ(all, (RendererHelper::Renderers{body, body, cape}));
}

TEST_F(RendererHelperTest, MakesTargetsInProportionToTheScreen) {
    Screen::resize(1001, 600);
    // Half of 1001 is 500.5, which is cut to 500.
    EXPECT_EQ(RendererHelper::CreateRenderTarget(0.5f)->width(), 500);
    for (const float scale : {0.0f, -1.0f, 100.0f}) {
        EXPECT_FALSE(RendererHelper::CreateRenderTarget(scale)) << scale;
    }
}

TEST_F(RendererHelperTest, ParticlesInAListEndWhereItDoes) {
    auto* clip = sparks->object()->add<UIParticleClip>();
    EXPECT_FALSE(sparks->material()->has("_ClipRect")); // in no list

    SceneObject* list = SceneObject::create("list", engine.canvas());
    Rect::of(*list).place("left 90 bottom 40 width 220 height 320");
    SceneObject* mask = SceneObject::create("mask", list);
    Rect::of(*mask).place("left 10 right 10 top 10 bottom 10");
    mask->add<RectMask>();
    list->add<ScrollView>()->viewport = &Rect::of(*mask);
    figure->setParent(mask);
    // The list spans x 90 to 310 and y 40 to 360. The mask lies 10 inside it, which gives 100, 50,
    // 300, 350 in the order left, bottom, right, top.
    const Color view = clip->material->color("_ClipRect");
    EXPECT_EQ(view, (Color{100, 50, 300, 350}));
    EXPECT_EQ(clip->material->number("_UseClipRect"), 1);

    Rect::of(*list).anchoredPosition.x += 10;
    // A moved list is followed at the next frame, so one has to pass before the left edge reads
    // 110.
    engine.frames(1);
    EXPECT_EQ(sparks->material()->color("_ClipRect").r, 110);
    EXPECT_FALSE(gold.has("_ClipRect")); // others use it too
}

} // namespace
} // namespace game
