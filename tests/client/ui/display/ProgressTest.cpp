/*
 * Checks the text, the fill and the colour of a progress bar.
 */
#include "client/ui/display/Progress.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Progress, ShowsNumbersAndABar) {
    TestEngine engine;
    auto* progress = Templates::make<Progress>("Progress", engine.canvas());
    progress->Set(1500, 20000);
    EXPECT_EQ(progress->labelText->text, "1,500 / 20,000");
    EXPECT_FLOAT_EQ(progress->gauge->value(), 0.075f);
    // Both amounts are too large for 32 bits.
    progress->SetPercent(30'000'000'000, 40'000'000'000);
    EXPECT_EQ(progress->labelText->text, "75%");
    EXPECT_FLOAT_EQ(progress->gauge->value(), 0.75f);
    // A maximum of zero gives a full bar and not a division by zero.
    progress->Set(5, 0);
    EXPECT_FLOAT_EQ(progress->gauge->value(), 1);
}

TEST(Progress, ColoursTheBarByBands) {
    TestEngine engine;
    const Color red(1, 0, 0, 1), yellow(1, 1, 0, 1), green(0, 1, 0, 1);
    auto* progress = Templates::make<Progress>("Progress", engine.canvas());
    // Each number is the upper end of a band and still belongs to it: 30 of 100 is red, while 50
    // is above 0.3 and so yellow.
    progress->colorSettings = {{0.3f, red}, {0.7f, yellow}, {0.9f, green}};
    const auto* bar = progress->gauge->fill->object()->get<Graphic>();
    // The order matters: 95 is above all bands and keeps the red of the case before it.
    const std::pair<int64_t, Color> cases[] = {
        {80, green}, {50, yellow}, {30, red}, {95, red}}; // none: it stays
    for (const auto& [percent, color] : cases) {
        progress->Set(percent, 100);
        EXPECT_EQ(bar->color, color) << percent;
    }
}

} // namespace
} // namespace game
