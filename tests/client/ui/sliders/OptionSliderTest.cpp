/*
 * Checks a slider for whole numbers that is moved by buttons, dragging, typing or a number pad,
 * and then the pad by itself. Two small classes build the widgets from templates, work them
 * through simulated clicks and drags, and record the values reported. A value set by code is held
 * within the range, while the pad may take it below the minimum. Some cases use numbers too large
 * for 32 bits or for an exact float.
 */
#include "client/ui/sliders/OptionSlider.h"

#include "client/app/options/SystemOption.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

class Amount {
public:
    TestEngine engine;
    OptionSlider* slider;
    std::vector<int64_t> reported;

    explicit Amount(const char* parts = "") {
        // parts is appended to this text, so it has to bring its own indent of two spaces to
        // become a child of amount.
        Templates::addFile("Ui/Amount", std::string(R"(
amount: OptionSlider, Image
  box width 600 height 300
  slider:
    box left 100 width 200 top 20 height 20
  minus:
    box left 0 width 80 top 20 height 40
  plus:
    box left 320 width 80 top 20 height 40
  tmp_label:
    box left 420 width 100 top 20 height 40
)") + parts);
        slider = Templates::make("Ui/Amount", engine.canvas())->get<OptionSlider>();
        // The listener keeps this, so an Amount must stay where it was built.
        slider->onValueChanged = [this](int64_t value) { reported.push_back(value); };
    }
    // Drags the handle to a share of the way, 0 to 1.
    void drag(float share) {
        const Rect& way = Rect::of(*slider->slider->object());
        const Vector2 to(way.min().x + share * way.size().x, way.center().y);
        // The drag begins in the middle of the way, wherever the handle stands. With a way 200
        // wide, a share of 0.35 ends 70 from the left.
        engine.drag(way.center(), to);
    }
};

TEST(OptionSlider, StaysWithinItsRange) {
    struct Case {
        int64_t min, max, value, result;
    };
    // The range of the last case is upside down, 9 to 3, and there the maximum wins.
    const Case cases[] = {{1, 10, 15, 10}, {1, 10, -3, 1}, {1, 10, 7, 7}, {5, 5, 2, 5}, {9, 3, 8, 3}};
    for (const auto& [min, max, value, result] : cases) {
        Amount amount;
        amount.slider->setRange(min, max);
        amount.slider->setValue(value);
        EXPECT_EQ(amount.slider->value(), result) << min << " " << max;
    }
}

TEST(OptionSlider, MovesByStepsAndByDragging) {
    Amount amount;
    amount.slider->setRange(0, 10);
    amount.slider->setValue(8);
    amount.reported.clear();
    // A button moves by 5 and stops at the end of the range: 8 + 5 is cut to 10, and then 10 - 5
    // gives 5.
    amount.engine.click(amount.slider->plus);
    EXPECT_EQ(amount.slider->value(), 10);
    EXPECT_EQ(amount.reported.back(), 10);
    amount.engine.click(amount.slider->minus);
    EXPECT_EQ(amount.slider->value(), 5);
    // The drags end at 3.5 and 2.5, which become 4 and 2: a half goes to the even number.
    amount.drag(0.35f);
    EXPECT_EQ(amount.slider->value(), 4);
    amount.drag(0.25f);
    EXPECT_EQ(amount.slider->value(), 2);
    EXPECT_EQ(amount.reported.back(), 2);
}

TEST(OptionSlider, StopsAtTheLargestNumber) {
    constexpr int64_t largest = std::numeric_limits<int64_t>::max();
    Amount amount;
    amount.slider->setRange(0, largest);
    amount.slider->setValue(largest - 1);
    // One whole step from here would overflow int64_t, so the limit has to be applied without
    // first computing the sum.
    amount.engine.click(amount.slider->plus);
    EXPECT_EQ(amount.slider->value(), largest);
}

TEST(OptionSlider, HasAHundredStepsWithoutARange) {
    Amount amount;
    amount.slider->setValue(30);
    EXPECT_FLOAT_EQ(amount.slider->slider->share(), 0.3f);
    amount.drag(0.7f);
    EXPECT_EQ(amount.slider->value(), 70);
}

TEST(OptionSlider, KeepsLargeAmountsExact) {
    Amount amount;
    // This is more than 32 bits hold, and a full drag must still hit it to the unit.
    const int64_t owned = 30'000'000'001;
    amount.slider->setRange(1, owned);
    amount.drag(1);
    EXPECT_EQ(amount.slider->value(), owned);
    amount.reported.clear();
    // The two amounts differ by 1, while neighbouring floats of this size are 2048 apart. If
    // changes were found by comparing floats, the second would go unreported.
    amount.slider->setValue(20'000'000'001);
    amount.slider->setValue(20'000'000'002);
    EXPECT_EQ(amount.reported, (std::vector<int64_t>{20'000'000'001, 20'000'000'002}));
}

TEST(OptionSlider, ShowsItsValue) {
    const TestTexts texts;
    const std::pair<OptionSlider::PointKind, const char*> cases[] = {
        {OptionSlider::PointKind::piece, "1,500<size=50%> pcs."},
        {OptionSlider::PointKind::percent, "1,500<size=50%>%"},
        {OptionSlider::PointKind::donotupdatelabel, "own"},
    };
    for (const auto& [kind, text] : cases) {
        Amount amount;
        amount.slider->pointKind = kind;
        // The label gets a text of its own first, so that the last kind can prove it was left
        // alone.
        amount.slider->tmp_label->setText("own");
        amount.slider->setRange(0, 2000);
        amount.slider->setValue(1500);
        amount.slider->DoInvalidate();
        EXPECT_EQ(amount.slider->tmp_label->text, text);
    }
}

TEST(OptionSlider, TakesWhatIsTyped) {
    Amount amount("  input:\n    box left 0 width 200 top 100 height 40\n");
    amount.slider->setRange(1, 500);
    // The cases share one slider, so each begins with the value before it. 9000 is cut to 500, but
    // text that is no number, or a number beyond 32 bits, leaves the 70 in place.
    const std::pair<const char*, int64_t> cases[] = {
        {"9000", 500}, {"70", 70}, {"", 70}, {"-", 70}, {"3000000000", 70}};
    for (const auto& [text, value] : cases) {
        amount.slider->input->edit();
        amount.slider->input->setText(text);
        // Losing the selection ends the editing, after which the field shows the value that holds
        // instead of what was typed.
        Pointer::select(nullptr);
        EXPECT_EQ(amount.slider->value(), value) << text;
        EXPECT_EQ(amount.slider->input->text(), std::to_string(value)) << text;
    }
}

TEST(OptionSlider, SavesAnOption) {
    Amount amount;
    std::vector<SystemOption*> all;
    SystemOption volume(all, "volume", 30), other(all, "other", 70);
    amount.slider->init(volume);
    EXPECT_EQ(amount.slider->value(), 30);
    amount.engine.click(amount.slider->plus);
    EXPECT_EQ(volume.get(), 35);
    // Changing to another option must not save anything: volume keeps its 35 and does not receive
    // the 70 of other.
    amount.slider->init(other);
    EXPECT_EQ(amount.slider->value(), 70);
    EXPECT_EQ(volume.get(), 35);
    EXPECT_EQ(other.get(), 70);
}

TEST(OptionSlider, RefusesThePlayer) {
    Amount amount;
    amount.slider->setRange(0, 10);
    amount.slider->SetInteractive(false);
    amount.engine.click(amount.slider->plus);
    amount.drag(1);
    EXPECT_EQ(amount.slider->value(), 0);
}

// --- Keys ---

class Keys {
public:
    TestEngine engine;
    NumPad* pad = Templates::make<NumPad>("NumPad", engine.canvas());
    std::vector<int64_t> changed, confirmed;

    void show(int64_t defval, int64_t maxVal) {
        pad->Show([this](int64_t v) { changed.push_back(v); }, [this](int64_t v) { confirmed.push_back(v); },
                  defval, maxVal);
        engine.frames(1);
    }
    int64_t press(const char* key) {
        engine.click(pad->object()->find(key));
        return pad->GetValue();
    }
};

TEST(NumPad, BuildsANumber) {
    Keys keys;
    keys.show(120, 5000);
    // The first digit replaces the 120 given to show, and later ones are appended. By the time of
    // Btn_Max digits have been typed, so the 3 would make 50003, which is cut to 5000.
    const std::pair<const char*, int64_t> presses[] = {
        {"7", 7}, {"5", 75}, {"Btn_Backspace", 7}, {"Btn_Max", 5000}, {"3", 5000}, {"Btn_Clear", 0},
        {"0", 0}, {"4", 4},
    };
    std::vector<int64_t> numbers;
    for (const auto& [key, number] : presses) {
        EXPECT_EQ(keys.press(key), number) << key;
        numbers.push_back(number);
    }
    // Presses that leave the number as it was are reported as well, so 5000 and 0 each appear
    // twice in a row.
    EXPECT_EQ(keys.changed, numbers);
    keys.press("Btn_Confirm");
    EXPECT_EQ(keys.confirmed, std::vector<int64_t>{4});
    EXPECT_FALSE(keys.pad->object()->active());
}

TEST(NumPad, BeginsANewNumberAfterMax) {
    Keys keys;
    keys.show(1, 1'234'567);
    EXPECT_EQ(keys.press("Btn_Max"), 1'234'567);
    EXPECT_EQ(keys.pad->num->text, "1,234,567");
    // Btn_Max does not count as a first digit, so after show the 3 still begins a new number. In
    // the test above digits had come before it.
    EXPECT_EQ(keys.press("3"), 3);
    keys.show(1, INT64_MAX);
    keys.press("Btn_Max");
    // Has the next digit appended instead of beginning anew, which would take the number past the
    // largest int64_t.
    keys.pad->ForceFirst(false);
    EXPECT_EQ(keys.press("9"), INT64_MAX); // and no overflow
    keys.press("Btn_Cancel");
    EXPECT_FALSE(keys.pad->object()->active());
    EXPECT_TRUE(keys.confirmed.empty());
}

TEST(OptionSlider, GoesBelowItsMinimumByKeysOnly) {
    Amount amount("  numPad:\n    box left 0 width 600 top 100 height 200\n");
    amount.slider->setRange(1, 10);
    amount.engine.frames(1);
    // The minimum is 1, yet the pad brings a 0 through and has it reported. The same 0 given to
    // setValue below is raised to 1.
    amount.engine.click(amount.slider->numPad->Btn_Clear);
    EXPECT_EQ(amount.slider->value(), 0);
    EXPECT_EQ(amount.reported.back(), 0);
    amount.slider->setValue(0);
    EXPECT_EQ(amount.slider->value(), 1);
}

} // namespace
} // namespace game
