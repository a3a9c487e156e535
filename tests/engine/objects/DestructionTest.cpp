/*
 * Destroys a component at every moment at which the engine reaches it, and checks that nothing
 * reaches it later. Story makes a Victim and leads it through frames, input, parts of the
 * interface, moves and scenes, and the Victim reports each call through pass(). The first run
 * destroys nothing before its time and only collects the moments. Then the same story is played
 * again for each moment and each way to destroy, and the Victim ends itself when that moment
 * comes. This needs a story that runs alike each time, as a moment that fails to come again is an
 * error.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/Animation.h"
#include "engine/animation/Timeline.h"
#include "engine/animation/Tween.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/layout/LineGroup.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// A part of the story below, and something that reached a Victim in it.
using Moment = std::string;

// Takes part in everything that the engine has for a component. At one moment of its life it has itself
// destroyed, and goes on with what it was about to do.
class Victim : public Component,
               public ILayoutElement,
               public IPointerDown,
               public IPointerUp,
               public IPointerClick,
               public IPointerEnter,
               public IPointerExit,
               public IPointerDrag,
               public ISelectable {
public:
    // Static because a story has several victims, such as the copy and the one in the next scene.
    // A moment is the chapter with the step, so "enable" counts separately when the object is made
    // and when it is shown again.
    inline static std::string chapter;
    inline static std::set<Moment> passed;
    inline static Moment last; // at which it ends
    inline static std::function<void(SceneObject& victim)> end;
    inline static Event<> changed;
    inline static int lives; // that began and have not ended

    void pass(const std::string& step) {
        EXPECT_FALSE(ended_) << chapter << step << " comes after its end";
        const Moment now = chapter + step;
        passed.insert(now);
        if (now != last) return;
        // Cleared before the end, since destroying brings further steps that come through here and
        // must not end it again. An empty value also tells the test that the moment was reached.
        last.clear();
        end(*object());
        // All that follows would reach the component later, or bring new life below it, if the
        // engine accepted it from something destroyed. It still uses this object, so the test also
        // demands that a component can finish the handler in which it is destroyed.
        listen(changed, [this] { pass("late event"); });
        start(work());
        object()->setActive(true);
        SceneObject::create("late", object())->add<Victim>();
        Tween::move(object(), {}, 1);
        Pointer::select(object());
    }

    void onCreate() override {
        // Counted before pass(), which may already end it here and count it down.
        ++lives;
        pass("create");
    }
    void onEnable() override {
        listen(changed, [this] { pass("event"); });
        pass("enable");
        // Runs even if pass() has just destroyed the component, so a routine may be started on
        // something that has ended.
        start(work());
    }
    void onStart() override { pass("start"); }
    void onFrame() override { pass("frame"); }
    void onLateFrame() override { pass("late frame"); }
    void onDisable() override { pass("disable"); }
    void onDestroy() override {
        pass("destroy");
        // Set after pass("destroy"), which is itself still allowed; any later call fails the check
        // in pass().
        ended_ = true;
        --lives;
    }
    void onParentChanged() override { pass("new parent"); }
    // Each message becomes a moment under its own name, for instance the "message" that the story
    // sends down.
    void onMessage(std::string_view name, const std::any&) override { pass(std::string(name)); }
    LayoutSize layoutWidth() override {
        pass("layout");
        return {};
    }
    void onPointerDown(PointerEvent&) override { pass("down"); }
    void onPointerUp(PointerEvent&) override { pass("up"); }
    void onPointerClick(PointerEvent&) override { pass("click"); }
    void onPointerEnter(PointerEvent&) override { pass("enter"); }
    void onPointerExit(PointerEvent&) override { pass("exit"); }
    void onDragBegin(PointerEvent&) override { pass("drag begins"); }
    void onDrag(PointerEvent&) override { pass("drag"); }
    void onDragEnd(PointerEvent&) override { pass("drag ends"); }
    void onSelect() override { pass("select"); }
    void onDeselect() override { pass("deselect"); }
    void onKeys() override { pass("keys"); }
    COMPONENT

private:
    // Goes through the ways to wait: for a frame, for a condition, for another routine and for the
    // end of the frame. Each is a moment at which the victim may vanish while the routine is
    // suspended or running.
    Routine work() {
        pass("routine begins");
        co_await nextFrame();
        pass("routine");
        const auto asks = [this] {
            pass("condition");
            return true;
        };
        co_await until(asks);
        co_await part();
        co_await endOfFrame();
        pass("end of frame");
    }
    Routine part() {
        co_await nextFrame();
        pass("part of a routine");
    }

    bool ended_ = false;
};
AUTHORED(Victim, Component)

class NextScene : public SceneSource {
public:
    // The new scene has a victim of its own, so that one can also end while its scene is being
    // made.
    void make() override { SceneObject::create("next")->add<Victim>(); }
};

// What players and other code do with a victim, for as long as it is there.
class Story {
public:
    explicit Story(TestEngine& engine) : engine(engine) {
        clip_.setName("wave");
        clip_.events = {{0, "event of a clip", {}}};
        Scenes::source = [](const std::string&) { return std::make_unique<NextScene>(); };
    }

    // Each use asks first whether the victim is still there, because whatever came before may have
    // ended it. All runs go on to the last chapter, which clears the scenes while this Story, its
    // clip and its handlers still exist.
    void play() {
        begin("it is made: ");
        engine.frames(3);

        begin("it is used: ");
        Victim::changed();
        if (victim) victim->object()->parent()->sendDown("message");
        if (victim)
            Tween::number(victim->object(), 0, 1, 0, [this](float) { tell("tween"); },
                          {.onEnd = teller("end of a tween")});
        if (victim) victim->object()->get<Animation>()->play("wave");
        if (victim) victim->object()->get<Timeline>()->play();
        FrameLoop::post(teller("posted action"));
        engine.frames(3);
        engine.drag(place, place + Vector2(60, 0));
        Pointer::press(place);
        engine.frames(1);
        Pointer::release();
        Pointer::press({1, 1});
        Pointer::release();

        begin("a part of it is used: ");
        useParts();

        begin("it moves: ");
        if (victim) victim->object()->setParent(SceneObject::create("other", engine.canvas()));
        begin("it is copied: ");
        if (victim) Templates::copy(*victim->object(), engine.canvas());
        begin("it is hidden: ");
        if (victim) victim->object()->setActive(false);
        // Asked again, since hiding alone may have destroyed it.
        if (victim) victim->object()->setActive(true);
        begin("a scene takes its place: ");
        Scenes::load("Next");
        engine.frames(2);
        begin("it all ends: ");
        Scenes::clear();
        engine.frames(2);
    }

private:
    void begin(const char* chapter) {
        // Set before the victim is built, so that its very first steps belong to a chapter too.
        Victim::chapter = chapter;
        // Only the first call goes on and builds the victim; later ones just change the chapter.
        if (std::exchange(begun_, true)) return;
        SceneObject* above = SceneObject::create("above", engine.canvas());
        above->add<HorizontalGroup>();
        auto* object = new SceneObject("victim", above, false);
        object->add<Image>();
        object->add<Animation>()->add(&clip_);
        object->add<Timeline>()->length = 0.1f;
        object->add<TimelineMarker>()->message = "marker";
        // Kept before the object is activated, so that the Ref is there when the first steps run
        // and empties itself if one of them ends the victim.
        victim = object->add<Victim>();
        object->setActive(true);
        Rect::of(*above).setSize({100, 100});
        place = Rect::of(*above).center();
    }
    // For callbacks that belong to the story and not to the victim. They may come when it is
    // already gone, and then do nothing.
    void tell(const char* what) {
        if (victim) victim->pass(what);
    }
    std::function<void()> teller(const char* what) {
        return [this, what] { tell(what); };
    }

    // The part is a child of the victim and ends with it, hence the null here and the Refs in
    // useParts(). Different x values keep the parts in the row apart, so that a click meets the
    // one it is meant for.
    template <class T>
    T* add(float x) {
        if (!victim) return nullptr;
        T& part = SceneObject::create("part", victim->object())->need<T>();
        Rect::of(*part.object()).anchoredPosition = {x, 200};
        return &part;
    }
    void useParts() {
        const Ref<Button> button = add<Button>(-400);
        if (button) button->clicked.add(teller("button"));
        if (button) button->clickMessage = "click message";
        const Ref<Toggle> toggle = add<Toggle>(-200);
        if (toggle) toggle->changed.add([this](bool) { tell("toggle"); });
        const Ref<Slider> slider = add<Slider>(0);
        if (slider) slider->changed.add([this](float) { tell("slider"); });
        const Ref<Dropdown> dropdown = add<Dropdown>(200);
        if (dropdown) dropdown->changed.add([this](int32_t) { tell("dropdown"); });
        if (dropdown) dropdown->addOptions({"a", "b"});
        const Ref<TextInput> input = add<TextInput>(400);
        if (input) input->changed.add([this](const std::string&) { tell("text"); });
        if (input)
            input->editEnded.add([this](const std::string&, TextInput::End) { tell("end of an edit"); });
        const Ref<ScrollView> view = add<ScrollView>(0);
        if (view) {
            Rect::of(*view->object()).anchoredPosition.y = -200;
            // Without this the group could replace the height set below. The content has to be
            // higher than its view for the drag to scroll it.
            view->content->object()->get<VerticalGroup>()->setEnabled(false);
            view->content->setSize({100, 900});
        }
        if (view) view->scrolled.add([this](Vector2) { tell("scrolled"); });
        engine.frames(1);

        const auto click = [this](Component* part) {
            if (part) engine.click(part);
        };
        click(button);
        click(toggle);
        click(slider);
        click(dropdown);
        // The click before may have ended the victim and the list with it, so both are asked for
        // again before the second item is taken.
        if (dropdown && dropdown->openList()) click(dropdown->openList()->allInTree<DropdownItem>()[1]);
        click(input);
        Input::type("ab");
        pressKey(Key::enter);
        if (view)
            engine.drag(Rect::of(*view->object()).center(),
                        Rect::of(*view->object()).center() + Vector2(0, 80));
        engine.frames(1);
    }

    TestEngine& engine;
    AnimationClip clip_;
    Ref<Victim> victim;
    Vector2 place;
    bool begun_ = false;
};

// Whatever runs when an object is destroyed, and however: nothing reaches it afterwards, its end comes once,
// and all others go on.
TEST(Destruction, MayComeAtEveryMoment) {
    // The first ends the victim at once and the second leaves it until the frame is over. The
    // others take along objects that the engine may be in the middle of visiting.
    const std::pair<const char*, std::function<void(SceneObject&)>> ways[] = {
        {"now", [](SceneObject& victim) { victim.destroyNow(); }},
        {"at the end of the frame", [](SceneObject& victim) { victim.destroy(); }},
        {"with all above it",
         [](SceneObject& victim) {
             SceneObject* top = &victim;
             while (top->parent()) top = top->parent();
             top->destroyNow();
         }},
        {"with everything", [](SceneObject&) { Scenes::clear(); }},
    };
    TestEngine engine;
    Victim::last.clear();
    Victim::passed.clear(); // other tests make components of every kind
    // With no moment to end at, this run only fills the set of moments.
    Story(engine).play();
    const std::set<Moment> moments = std::exchange(Victim::passed, {});
    // Scrolling comes near the end of the longest chapter. If it were missing, the loop below
    // would try fewer moments and still pass.
    EXPECT_TRUE(moments.contains("a part of it is used: scrolled")) << "the story was cut short";
    for (const Moment& moment : moments) {
        for (const auto& [name, way] : ways) {
            const LogCapture log;
            Victim::last = moment;
            Victim::end = way;
            Story(engine).play();
            EXPECT_EQ(Victim::last, "") << moment << " did not come again";
            EXPECT_EQ(Victim::lives, 0) << moment << ", " << name;
            // The engine logs what handlers throw and goes on, so an empty log is the proof that
            // nothing failed on the way.
            EXPECT_EQ(log.lines(), std::vector<std::string>()) << moment << ", " << name;
        }
    }
}

} // namespace
} // namespace game
