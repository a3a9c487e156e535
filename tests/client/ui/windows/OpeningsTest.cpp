#include "client/ui/windows/Window.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

// What leads to a window gives it what it shows. Without that it closes or stays empty.
TEST(Openings, NeedNoParameters) {
    PlayedField play("Village");
    int opened = 0;
    for (const ComponentType* const type : ComponentTypes::all()) {
        const auto sample = type->make ? type->make() : nullptr;
        if (!dynamic_cast<WidgetWindow*>(sample.get())) continue;
        SCOPED_TRACE(type->name);
        opened += WindowManager::open(type->name, true) ? 1 : 0;
        play.client.frames(3);
        CloseBtn::Clear();
        WindowManager::close();
        play.client.frames(1);
        ASSERT_TRUE(WindowManager::instance()->root->isActive()) << "the other windows are hidden";
    }
    EXPECT_GT(opened, 100);
    EXPECT_TRUE(play.ui().mainMenuWindow());
}

} // namespace
} // namespace game
