/*
 * Checks two sizes that follow their contents: a line as high as its wrapped label, and a dropdown
 * list as high as its options.
 */
#include "client/ui/text/DropdownFit.h"
#include "client/ui/text/TextSizeElement.h"
#include "engine/ui/layout/Layout.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(TextSizeElement, GrowsWithTheLinesOfItsLabel) {
    TestEngine engine;
    Templates::addFile("Ui/Line", R"(
line: TextSizeElement
  baseHeight 30
  sizedText:
    box left 0 width 100 top 0 height 20
)");
    SceneObject* line = Templates::make("Ui/Line", engine.canvas());
    auto* element = line->get<TextSizeElement>();
    element->sizedText->setText("one");
    // One line of text needs no more than baseHeight, so 30 holds as the least height. The seven
    // words below wrap at width 100, and the label's own height takes over.
    EXPECT_EQ(Layout::preferredSize(*line), Vector2(100, 30));
    element->sizedText->setText("one two three four five six seven");
    EXPECT_GT(Layout::preferredSize(*line).y, 60);
    EXPECT_FLOAT_EQ(Layout::preferredSize(*line).y, element->sizedText->preferredHeight());
}

TEST(DropdownFit, OpensAboveItselfAsHighAsItsOptions) {
    TestEngine engine;
    auto* dropdown = Templates::make<DropdownFit>("DropdownFit", engine.canvas());
    dropdown->addOptions({"red", "green", "blue"});
    const float itemHeight = 38;
    engine.click(dropdown);
    const Rect* list = &Rect::of(*dropdown->openList());
    // Three options of 38 give 114, and the lower edge of the list lies on the upper edge of the
    // dropdown.
    EXPECT_FLOAT_EQ(list->size().y, 3 * itemHeight);
    EXPECT_FLOAT_EQ(list->min().y, Rect::of(*dropdown->object()).max().y);
    engine.click(dropdown->openList()->allInTree<DropdownItem>()[2]);
    EXPECT_EQ(dropdown->value(), 2);

    // From here the list keeps the height of its template part, whatever the options need.
    dropdown->UseOrgSize = true;
    engine.frames(1);
    engine.click(dropdown);
    EXPECT_FLOAT_EQ(Rect::of(*dropdown->openList()).size().y, Rect::of(*dropdown->list).size().y);
}

} // namespace
} // namespace game
