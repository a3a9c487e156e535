/*
 * Draws controls, boxes, pictures, particles and letters in a real window and reads the result
 * back as a picture. Most tests place elements at known coordinates and then probe single pixels,
 * chosen so that each rules out one kind of mistake. Coordinates count from the lower left corner,
 * so a larger y is higher up. Without a display every test here skips itself.
 */
#include "engine/scene/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// A window with a control of each kind, and no template.
class ControlsWindow : public WidgetWindow {
public:
    Ref<Label> message;
    Ref<Button> Btn_Ok, Btn_Cancel;
    Ref<Toggle> sound;
    Ref<Slider> volume;
    Ref<TextInput> name, emptyName;
    Ref<Dropdown> language;
    Ref<ScrollView> list;
    std::string GetTitle() const override { return "Controls"; }
    COMPONENT
};
AUTHORED(ControlsWindow, WidgetWindow, message, Btn_Ok, Btn_Cancel, sound, volume, name, emptyName, language,
         list)

Image& makeBox(SceneObject* parent, const char* box, const Color& color) {
    // The box is placed within its parent, so the same words put it elsewhere under a mask than on
    // the canvas.
    auto* image = SceneObject::create("box", parent)->add<Image>();
    Rect::of(*image->object()).place(box);
    image->color = color;
    return *image;
}

TEST(Interface, ShowsAWindowWithEachBareControl) {
    TestClient engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    auto* controls = WindowManager::open<ControlsWindow>();
    controls->message->setText(
        "Leave the <b>game</b>? <color=#FFD040>12 coins</color> <i>are</i> <u>yours</u>");
    controls->sound->setOn(true);
    controls->volume->setValue(0.6f);
    controls->name->setText("Äpfel und Ölige Übel");
    controls->language->addOptions({"English", "Français", "Русский"});
    // Twelve rows give the list more content than a few lines, and each takes its text from the
    // name of its own object.
    for (int i = 1; i <= 12; ++i) {
        auto* row = SceneObject::create("Line " + std::to_string(i), controls->list->content->object());
        row->need<Label>().setText(row->name);
    }
    window.look("controls");
    // Opening the dropdown and then editing the name happen in the same window, so the later
    // pictures also contain what was set before.
    engine.click(controls->language);
    window.look("controls-list");
    controls->name->edit();
    window.look("controls-edit");
}

TEST(Interface, DrawsWhatThePointerHitsOnTop) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1}, black{0, 0, 0, 1};
    SceneObject* above = SceneObject::create("above");
    // The order of the canvas has to beat the order of creation: this box is made first and must
    // still cover what comes later.
    above->need<Canvas>().sortingOrder = 5;
    makeBox(above, "left 100 bottom 100 width 50 height 50", green);
    // Of a lower canvas, though it came later: the mask shows its left half.
    SceneObject* mask = SceneObject::create("mask", engine.canvas());
    Rect::of(*mask).place("left 100 bottom 100 width 100 height 100");
    mask->add<RectMask>();
    makeBox(mask, "left 0 bottom 0 width 200 height 100", red);
    makeBox(mask, "left 60 bottom 0 width 20 height 20", blue);

    const Picture picture = window.look("order");
    // At (120, 120) green and red overlap, and the higher canvas wins. At (170, 110) blue lies
    // over red because it was added later to the same mask. The red box is 200 wide and would
    // reach x = 300, so black at 210 proves that the mask cuts it at 200.
    EXPECT_EQ(picture.pixel(120, 120), green);
    EXPECT_EQ(picture.pixel(170, 110), blue);
    EXPECT_EQ(picture.pixel(190, 190), red);
    EXPECT_EQ(picture.pixel(210, 150), black);
    EXPECT_EQ(picture.pixel(99, 150), black);
}

TEST(Interface, CutsTurnedElementsAtTheirMask) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    SceneObject* mask = SceneObject::create("mask", engine.canvas());
    Rect::of(*mask).place("left 100 bottom 100 width 100 height 100");
    mask->add<RectMask>();
    Image& turned = makeBox(mask, "width 100 height 100", {1, 0, 0, 1});
    turned.object()->setLocalRotation(Quaternion::Euler(0, 0, 45)); // its corners lie outside
    const Picture picture = window.look("turned");
    // The turned square has its centre at (150, 150) and its corners about 71 away. The point (95,
    // 150) is 55 from the centre, inside the square but left of the mask, so it must stay black.
    // The point (105, 105) is inside the mask but beyond the slanted side.
    EXPECT_EQ(picture.pixel(105, 150), (Color{1, 0, 0, 1}));
    EXPECT_EQ(picture.pixel(95, 150), (Color{0, 0, 0, 1}));
    EXPECT_EQ(picture.pixel(105, 105), (Color{0, 0, 0, 1}));
}

TEST(Interface, ShowsParticlesUpToTheirMask) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    SceneObject* mask = SceneObject::create("mask", engine.canvas());
    Rect::of(*mask).place("left 100 bottom 100 width 100 height 100");
    mask->add<RectMask>();
    SceneObject* edge = SceneObject::create("edge", mask);
    // An empty rectangle on the right edge of the mask, at x = 200, so that the spark spills over
    // that edge.
    Rect::of(*edge).place("right 0 width 0 height 0");
    auto* spark = edge->add<Particles>();
    spark->startSize = {80, 80, 80};
    // Without speed and from a single point, the particles stay where they start, and the two
    // probes at 10 pixels on either side of the edge mean the same in every run.
    spark->startSpeed = 0;
    spark->shape = Particles::Shape::Point;
    engine.frames(10);
    const Picture picture = window.look("sparks");
    EXPECT_GT(picture.pixel(190, 150).r, 0.5f);
    EXPECT_EQ(picture.pixel(210, 150).r, 0);
}

// The numbers in this test are those of the style "main".
TEST(Interface, DrawsBoxesOfAnySize) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Folders::program = sampleDataDir().parent_path();
    // The reference binds to a temporary made from the name, which then lives as long as the
    // reference does.
    const Style& style = "main";
    Image& box = makeBox(engine.canvas(), "left 100 bottom 100 width 300 height 200", {1, 1, 1, 1});
    box.style = style;
    box.object()->add<Button>();
    // Takes a new picture at each call, so that the same pixel can be read again after the state
    // of the button has changed.
    const auto look = [&] { return window.look("box"); };
    // Allows about 8 of 255 steps for rounding and for the slope between the colours. Alpha is not
    // compared.
    const auto expectNear = [](const Color& color, const Color& expected) {
        EXPECT_NEAR(color.r, expected.r, 0.03f);
        EXPECT_NEAR(color.g, expected.g, 0.03f);
        EXPECT_NEAR(color.b, expected.b, 0.03f);
    };
    Picture picture = look();
    // The box reaches from y = 100 to 300: 297 is just below its upper edge, 107 just above its
    // foot, and 102 within the foot.
    expectNear(picture.pixel(250, 297), style->top);
    expectNear(picture.pixel(250, 107), style->bottom);
    expectNear(picture.pixel(250, 102), style->bottom * Color{0.5f, 0.5f, 0.5f}); // its foot
    expectNear(picture.pixel(100, 200), style->edge);
    expectNear(picture.pixel(100, 299), {}); // a corner

    Pointer::press({250, 200});
    expectNear(look().pixel(250, 107), style->top * Color{0.82f, 0.82f, 0.82f}); // turned over, and darker
    // Released before it is disabled, so that the last check sees the disabled look alone, with
    // the top colour at the top again.
    Pointer::release();
    box.object()->get<Button>()->interactable = false;
    expectNear(look().pixel(250, 297), style->top * Color{0.45f, 0.45f, 0.45f});
}

TEST(Interface, ShowsPicturesInGreyAndNothingOfADisabledCanvas) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Material grey;
    grey.keywords.insert(Material::grey);
    // A single pixel is enough, as it is stretched over the whole icon.
    Picture red(1, 1);
    red.setPixel(0, 0, {1, 0, 0, 1});
    Texture texture(red);
    // The grey icon fills x from 0 to 50 and the plain one from 50 to 100, so that one picture
    // compares both with the same texture.
    for (const bool locked : {false, true}) {
        Image& icon =
            makeBox(engine.canvas(),
                    locked ? "left 0 bottom 0 width 50 height 50" : "left 50 bottom 0 width 50 height 50",
                    {1, 1, 1, 1});
        icon.picture = &texture;
        if (locked) icon.material = &grey;
    }
    SceneObject* hidden = SceneObject::create("hidden");
    hidden->need<Canvas>().setEnabled(false);
    // Would cover both icons in blue if the disabled canvas were drawn.
    makeBox(hidden, "left 0 bottom 0 width 100 height 100", {0, 0, 1, 1});

    const Picture picture = window.look("grey");
    const Color locked = picture.pixel(20, 20);
    // Red counts for about 0.3 in the usual weights of brightness; an even mean of the three
    // channels would give 0.33 and fail.
    EXPECT_NEAR(locked.r, 0.3f, 0.01f);
    EXPECT_TRUE(locked.g == locked.r && locked.b == locked.r);
    EXPECT_EQ(picture.pixel(70, 20), (Color{1, 0, 0, 1}));
}

TEST(Interface, MeasuresTheLettersThatItShows) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    auto* label = SceneObject::create("label", engine.canvas())->add<Label>();
    Rect::of(*label->object()).place("left 100 top 100 width 600 height 30");
    // The stroke at the end gives the text a clear last column of ink, whatever the side space of
    // the letters before it.
    label->setText("iiiiiiiiii|");
    const float narrow = label->preferredWidth();
    label->setText("WWWWWWWWWW|");
    EXPECT_LT(narrow * 2, label->preferredWidth());
    const Picture picture = window.look("letters");
    int32_t last = 0; // the rightmost column with ink: the stroke at the end
    for (int32_t x = 0; x < picture.width(); ++x) {
        // The label begins 100 below the top of a picture 720 high and is 30 high, so it fills the
        // rows from 590 to 619.
        for (int32_t y = 590; y < 620; ++y) {
            if (picture.pixel(x, y).g > 0.5f) last = x;
        }
    }
    // The label starts at x = 100, so its last ink should lie at that plus the measured width; 6
    // pixels are left for the space around the stroke.
    EXPECT_NEAR(static_cast<float>(last), 100 + label->preferredWidth(), 6);
}

} // namespace
} // namespace game
