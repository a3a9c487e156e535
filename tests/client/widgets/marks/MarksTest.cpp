/*
 * Switches marks on and off through the values they are given. MyLocationWidget hangs on a tab and
 * compares the text of the tab's data with the field being played, while ChaoMarkWidget depends on
 * its grade alone. Both tests use one mark for several values in a row, so that hiding and showing
 * again are covered too.
 */
#include <gtest/gtest.h>

#include "client/ui/tabs/ITabData.h"
#include "client/ui/tabs/TabMenu.h"
#include "client/widgets/marks/ChaoMarkWidget.h"
#include "client/widgets/marks/ImageMarkWidget.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

struct FieldTab : ITabData {
    std::string name;
    explicit FieldTab(std::string name) : name(std::move(name)) {}
    std::string getText() const override { return name; }
};

TEST(MyLocationWidget, MarksTheTabOfTheField) {
    // The field is started by its key, but the tab carries its displayed name, "Wolf Meadow", and
    // the mark has to match that.
    PlayedField play("WolfMeadow");
    auto* const tab = SceneObject::create("tab", play.client.canvas())->add<TabMenu>();
    auto* const mark = SceneObject::create("mark", tab->object())->add<MyLocationWidget>();
    EXPECT_FALSE(mark->SetSpriteAlpha(1)) << "it has no picture";
    tab->imageMarks.emplace_back(mark);
    for (const char* const field : {"Village", "Wolf Meadow", "Ogre's Den"}) {
        tab->init(FieldTab(field));
        // One side is made a std::string, since comparing two const char* would compare addresses.
        EXPECT_EQ(mark->object()->activeSelf(), field == std::string("Wolf Meadow")) << field;
    }
}

TEST(ChaoMarkWidget, ShowsTheGrade) {
    TestClient client;
    auto* const mark = Templates::make<ChaoMarkWidget>("", client.canvas());
    for (const ChaoGrade grade : {ChaoGrade::Step_3, ChaoGrade::None, ChaoGrade::Step_3}) {
        mark->Set(grade);
        EXPECT_EQ(mark->object()->activeSelf(), grade != ChaoGrade::None);
    }
}

} // namespace
} // namespace game
