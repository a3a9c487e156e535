/*
 * Checks three small helpers: the stars of a grade, a view that shows one of its widgets, and a
 * picture laid over an image. Only the fading star needs simulated time; the other changes are
 * checked right after the call.
 */
#include "client/ui/display/StarGradeWidget.h"

#include <algorithm>

#include "client/ui/display/SelectiveView.h"
#include "client/ui/display/SubImgHolder.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(StarGradeWidget, ShowsTheStarsOfAGrade) {
    TestEngine engine;
    auto* stars = Templates::make<StarGradeWidget>("StarGradeWidget", engine.canvas());
    for (const int32_t grade : {-1, 0, 2}) {
        stars->Set(grade);
        const auto shown = [](const Ref<SceneObject>& star) { return star->active(); };
        // Grades count from 0, so grade 0 has one star and -1 has none.
        EXPECT_EQ(std::ranges::count_if(stars->Star, shown), grade + 1);
    }
}

TEST(StarGradeWidget, FadesANewStarIn) {
    TestEngine engine;
    auto* stars = Templates::make<StarGradeWidget>("StarGradeWidget", engine.canvas());
    SceneObject* star = stars->Star[2];
    // The fade works on the alpha of the star's image, so the star is given one here.
    auto* image = star->add<Image>();
    stars->Set(GradeType::C);
    // The new star is active at once but starts out invisible. It is about half visible after 2.5
    // s, and run turns false once the fade is over.
    const Running run = stars->PlayUpgradeEffect(GradeType::B);
    EXPECT_TRUE(star->active());
    EXPECT_EQ(image->color.a, 0);
    engine.wait(2.5f);
    EXPECT_NEAR(image->color.a, 0.5f, 0.1f);
    EXPECT_TRUE(engine.until([&] { return !run; }, 1));
    EXPECT_EQ(image->color.a, 1);

    stars->PlayUpgradeEffect(GradeType::B);
    // Hiding the widget breaks off the fade. The star must then be fully visible, or it would
    // still be faint when the window opens again.
    stars->object()->setActive(false); // the window closes meanwhile
    EXPECT_EQ(image->color.a, 1);
}

TEST(SelectiveView, ShowsOneWidget) {
    TestEngine engine;
    auto* first = SceneObject::create("first")->add<WidgetBase>();
    auto* second = SceneObject::create("second")->add<WidgetBase>();
    SelectiveView view{first, second};
    view.select(second);
    EXPECT_FALSE(first->isActive());
    EXPECT_TRUE(second->isActive());
    // Goes back to the first, so select also has to switch on a widget that it had switched off.
    view.select(first);
    EXPECT_TRUE(first->isActive());
    EXPECT_FALSE(second->isActive());
}

TEST(SubImgHolder, LaysAPictureOverAnImage) {
    TestEngine engine;
    auto* image = SceneObject::create("icon", engine.canvas())->add<Image>();
    SceneObject::create("mark", image->object());
    // An image without an overlay gets no holder for an empty path.
    SubImgHolder::SetSprite(*image, TexturePath());
    EXPECT_EQ(image->object()->get<SubImgHolder>(), nullptr);

    SubImgHolder::SetSprite(*image, TexturePath("icons/frame.png"));
    SubImgHolder::SetSprite(*image, TexturePath("icons/other.png"));
    const auto* holder = image->object()->get<SubImgHolder>();
    // These are the mark and one overlay: the second call uses the child of the first again. The
    // overlay is placed before the mark.
    ASSERT_EQ(image->object()->children().size(), 2);
    EXPECT_EQ(image->object()->children()[0], holder->childImg->object());
    const Vector2 size = Rect::of(*image->object()).size();
    EXPECT_EQ(Rect::of(*holder->childImg->object()).size(), size);
    // An empty path hides the overlay but does not remove it.
    SubImgHolder::SetSprite(*image, TexturePath());
    EXPECT_FALSE(holder->childImg->object()->active());
}

} // namespace
} // namespace game
