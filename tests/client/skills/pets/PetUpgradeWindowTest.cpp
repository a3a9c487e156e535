/*
 * Checks what PetUpgradeWindow does for the windows built on it: it keeps its selection panel
 * right above itself, lets the button work once a pet can be upgraded, and shows that pet's icon.
 * A small subclass stands in for a real upgrade and counts the presses.
 */
#include "client/skills/pets/PetUpgradeWindow.h"

#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

// Sets the pet directly instead of through the panel. With no pet upgradable() is false, and
// OnBtn() must then not be reached.
class Groomer : public PetUpgradeWindow {
public:
    int groomed = 0;
    void choose(std::shared_ptr<PetSchema> pet) { mainPet_ = std::move(pet); }
    bool upgradable() const override { return mainPet_ != nullptr; }
    void OnBtn() override { ++groomed; }
    COMPONENT
};
AUTHORED(Groomer, PetUpgradeWindow)

using PetUpgradeWindowTest = PlayedBag;

TEST_F(PetUpgradeWindowTest, WorksOnTheChosenPet) {
    auto* const window = WindowManager::get<Groomer>(true);
    // Both need the same parent, as their places among its children are compared below.
    window->select->object()->setParent(window->object()->parent());
    Rect::of(*window->select->object()).place("right 0 width 200 top 0 height 200");
    WindowManager::open<Groomer>();
    // Created last, so it lies on top. Show() has to put the panel between the window and this
    // one, not above everything.
    SceneObject* const above = SceneObject::create("above", window->object()->parent());
    window->Show(true);
    EXPECT_EQ(window->select->object()->index(), window->object()->index() + 1) << "right over it";
    EXPECT_EQ(above->index(), window->object()->index() + 2);
    click(window->btn);
    EXPECT_EQ(window->groomed, 0) << "for nobody";
    window->choose(std::make_shared<PetSchema>(7, 1, "Fox"));
    window->Invalidate();
    click(window->btn);
    EXPECT_EQ(window->groomed, 1);
    EXPECT_EQ(window->icon->info()->Id, 7u);
    // The panel is a sibling and not a child, so the window has to hide it itself.
    window->Close();
    EXPECT_FALSE(window->select->isActive());
}

} // namespace
} // namespace game
