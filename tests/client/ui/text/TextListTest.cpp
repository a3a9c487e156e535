/*
 * Checks that a list of text lines keeps the latest hundred: once 0 to 100 are added, 0 has been
 * dropped, 1 comes first and 100 is last, at index 99.
 */
#include "client/ui/text/TextList.h"

#include "engine/ui/Label.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(TextList, KeepsTheLatestLines) {
    TestEngine engine;
    auto* list = Templates::make<TextList>("TextList", engine.canvas());
    for (int i = 0; i <= 100; ++i) list->Add(std::to_string(i));
    EXPECT_EQ(list->count(), 100);
    list->grid->Refresh(true);
    EXPECT_EQ(list->grid->getFirst()->get<Label>()->text, "1");
    list->grid->setPos(99);
    EXPECT_TRUE(
        list->grid->IsDataShowing([](const SceneObject& line) { return line.get<Label>()->text == "100"; }));
    list->Clear();
    list->grid->Refresh(true);
    EXPECT_EQ(list->grid->getFirstActivated(), nullptr);
}

} // namespace
} // namespace game
