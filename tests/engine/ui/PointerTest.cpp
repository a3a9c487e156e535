#include "engine/ui/Pointer.h"

#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Magnet : public Component, public IPointerDrag {
public:
    int drags = 0;
    void onDrag(PointerEvent&) override { ++drags; }
    COMPONENT
};
AUTHORED(Magnet, Component)

TEST(Pointer, ReachesAllComponentsOfTheObjectThatTakesIt) {
    TestEngine engine;
    Templates::addFile("Ui/View", R"(
view: ScrollView, Magnet, Image
  box width 400 height 100
  content list
  list: Image
    box left 0 right 0 top 0 height 400
    row: Button, Image
      box top 0 height 100 width 400
)");
    SceneObject* view = Templates::make("Ui/View", engine.canvas());
    int clicks = 0;
    view->getInTree<Button>()->clicked.add([&] { ++clicks; });
    engine.click(view->getInTree<Button>());
    const Vector2 middle = Rect::of(*view).center();
    engine.drag(middle, middle + Vector2(0, 60));
    EXPECT_EQ(view->get<Magnet>()->drags, 1);
    EXPECT_FLOAT_EQ(view->get<ScrollView>()->normalizedPosition().y, 0.8f);
    EXPECT_EQ(clicks, 1); // a drag that another object takes is no click
    EXPECT_TRUE(Pointer::hits(middle + Vector2(0, 60)).empty()); // there the list is cut off
}

TEST(Pointer, HitsTheTopmostCanvasFirst) {
    TestEngine engine;
    Templates::addFile("Ui/Back", "back: Canvas, Image\n  sortingOrder 0\n");
    Templates::addFile("Ui/Front", "front: Canvas, Image\n  sortingOrder 2\n");
    SceneObject* front = Templates::make("Ui/Front", nullptr);
    SceneObject* back = Templates::make("Ui/Back", nullptr);
    const Vector2 middle = Rect::of(*back).center();
    EXPECT_EQ(Pointer::hits(middle)[0]->object(), front);
    front->get<Image>()->setEnabled(false);
    EXPECT_EQ(Pointer::hits(middle)[0]->object(), back);
}

} // namespace
} // namespace game
