/*
 * Checks a selector that shows the objects listed for one state and hides those of the others.
 * Panel records the calls it receives, and the canvas tells by name what is visible.
 */
#include "client/ui/states/UIStateSelector.h"

#include "core/generic/Enum.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

GAME_ENUM(Door, Closed, Open, Broken)

// Notes how it is shown.
class Panel : public WidgetBase {
public:
    std::vector<bool> shown;
    int refreshes = 0;
    void Show(bool show) override {
        shown.push_back(show);
        WidgetBase::Show(show);
    }
    void Invalidate() override { ++refreshes; }
};

TEST(UIStateSelector, ShowsTheObjectsOfOneState) {
    TestEngine engine;
    const auto make = [&](const char* name) { return SceneObject::create(name, engine.canvas()); };
    SceneObject *handle = make("handle"), *frame = make("frame"), *dust = make("dust");
    auto* panel = make("panel")->add<Panel>();
    UIStateSelector<Door> door;
    door.Set(Door::Closed, {handle, frame});
    door.Set(Door::Open, {panel->object(), frame, nullptr});
    door.Set(Door::Broken, {dust});
    const auto shown = [&] {
        std::string names;
        for (const SceneObject* each : engine.canvas()->children()) {
            if (each->activeSelf()) names += each->name + " ";
        }
        return names;
    };
    // frame belongs to both Closed and Open, so hiding has to come before showing, or it would
    // vanish.
    door.SetActive(Door::Open);
    EXPECT_EQ(shown(), "frame panel ");
    // The panel is first hidden with the rest and then shown as part of Open.
    EXPECT_EQ(panel->shown, (std::vector<bool>{false, true}));
    door.SetActive(Door::Closed);
    EXPECT_EQ(shown(), "handle frame ");

    door.SetActive(Door::Open);
    door.SetDiable();
    EXPECT_EQ(shown(), "");
    door.Invalidate(); // the one that was shown last
    EXPECT_EQ(panel->refreshes, 1);

    door.Set(Door::Open, {handle}); // a new list for the same state
    // Open still counts as the state shown last, but panel is no longer in its list and gets no
    // second call.
    door.Invalidate();
    EXPECT_EQ(panel->refreshes, 1);

    door.Set(Door::Broken, {handle});
    door.SetActive(Door::Broken);
    // The new list took dust out of Broken, so it stays hidden.
    EXPECT_EQ(shown(), "handle ");
    EXPECT_EQ(door.Get(Door(7)), nullptr);
    // A state without a list shows nothing and still hides what was visible.
    door.SetActive(Door(7));
    EXPECT_EQ(shown(), "");
}

} // namespace
} // namespace game
