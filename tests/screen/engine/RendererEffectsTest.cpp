/*
 * Plays a different effect on each of five copies of one model and takes a single picture of them
 * side by side. Every body gets a RendererGroup, from which the effect manager makes the group
 * that the effects are played on.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/character/RendererGroup.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Model.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/Finish.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// The pictures show it as ever, under a blow, chosen, fading, and half clear.
TEST(RendererEffects, AreSeen) {
    TestEngine engine;
    TestWindow window{engine};
    if (!window) GTEST_SKIP() << "no display";
    Folders::program = sampleDataDir().parent_path();
    // The module has to be ready before groups are made and effects played.
    finish(engine, ModuleManager::AddModule<RendererEffectManager>());
    auto* const camera = SceneObject::create("eye")->add<Camera>();
    camera->object()->setPosition({0, 1.2f, -6});
    camera->background = {0.3f, 0.4f, 0.5f, 1};
    camera->fieldOfView = 40;

    std::vector<RendererEffectManager::Group> groups;
    std::vector<std::unique_ptr<RendererGroup>> bodies;
    // Five bodies 1.3 apart from -2.6 to 2.6 stand evenly around the middle of the view.
    float x = -2.6f;
    for (const char* const name : {"", "hit", "selected", "dead", "clear"}) {
        SceneObject* const body = Model::at("monsters/ogre/Ogre")->make(nullptr);
        body->setLocalScale(Vector3::one * 0.5f);
        body->setPosition({x, 0.3f, 0});
        body->setRotation(Quaternion::Euler(0, 200, 0));
        x += 1.3f;
        auto& group = *bodies.emplace_back(std::make_unique<RendererGroup>());
        group.Refresh(*body);
        if (std::string_view(name) == "clear") group.SetAlpha(0.4f);
        groups.push_back(RendererEffectManager::CreateGroup(group));
        RendererEffectManager::play(groups.back().get(), name);
    }
    engine.frames(2);
    RendererEffectManager::play(groups[1].get(), "hit");
    engine.wait(0.45f);
    // The wait lets the other effects go on; the blow is played again right before the picture, so
    // that it is caught near its start.
    RendererEffectManager::play(groups[1].get(), "hit");
    window.look("renderer-effects");
    // Locals die in reverse order, so the bodies would go before the groups made from them.
    // Clearing here lets the groups go first.
    groups.clear();
}

} // namespace
} // namespace game
