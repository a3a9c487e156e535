/*
 * Checks that the background of a text follows its size, for a long text and then a short one: 30
 * wider and 4 higher than the label prefers. The 4 is the template's 24 less 20.
 */
#include "client/ui/text/TextWithBg.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(TextWithBg, KeepsItsMargin) {
    TestEngine engine;
    Templates::addFile("Ui/Status", R"(
status: TextWithBg, Label
  box width 100 height 20
  rectBg:
    box width 120 height 24
)");
    auto* status = Templates::make("Ui/Status", engine.canvas())->get<TextWithBg>();
    for (const char* text : {"a long text that says much", "short"}) {
        status->setText(text);
        const auto* label = status->object()->get<Label>();
        EXPECT_EQ(status->text(), text);
        EXPECT_FLOAT_EQ(status->rectBg->size().x, label->preferredWidth() + 30);
        EXPECT_FLOAT_EQ(status->rectBg->size().y, label->preferredHeight() + 4);
    }
}

} // namespace
} // namespace game
