/*
 * Checks that a click on a scene state shows its page and hides the others of its category, while
 * other categories stay as they are, and that the manager can go back to the state before.
 */
#include "client/ui/states/SceneState.h"

#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(SceneState, OneOfEachCategoryIsShown) {
    TestEngine engine;
    const auto make = [&](const char* name, const char* category) {
        auto* const state = SceneObject::create(name, engine.canvas())->add<SceneState>();
        state->category = category;
        // The null entry has to be passed over when the objects are shown or hidden.
        state->objects = {nullptr, SceneObject::create("page")};
        return state;
    };
    SceneState *const bag = make("bag", "page"), *const shop = make("shop", "page"),
                      *const hint = make("hint", "tips");
    engine.frames(1);
    const auto shown = [&] {
        std::string all;
        for (const SceneState* const each : {bag, shop, hint}) {
            if (each->objects[1]->activeSelf()) all += each->object()->name + " ";
        }
        return all;
    };
    SceneStateManager& manager = SceneStateManager::instance();
    // No state has been chosen yet, so nothing changes.
    manager.Return();
    EXPECT_EQ(shown(), "bag shop hint ");
    bag->OnClick();
    EXPECT_EQ(shown(), "bag hint ");
    shop->OnClick();
    EXPECT_EQ(shown(), "shop hint ");

    // In return mode a click goes back, here from shop to bag, instead of choosing hint. Going
    // back swaps the two, so the next Return leads to shop again.
    hint->setReturnMode();
    hint->object()->add<Image>();
    hint->object()->add<Button>()->clickMessage = "OnClick"; // as in a template
    engine.click(hint->object());
    EXPECT_EQ(shown(), "bag hint ");
    manager.Return();
    EXPECT_EQ(shown(), "shop hint ");
}

} // namespace
} // namespace game
