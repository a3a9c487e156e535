#include "client/ui/toasts/FadingStrip.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(FadingStrip, Component, root, widthAdd)

// The default curve for strips whose template has none: visible for some seconds, then fading out.
static Curve curveFor(float seconds) {
    constexpr float fade = 0.5f;
    return {{{0, 1}, {seconds - fade, 1, 0, -1 / fade}, {seconds, 0, -1 / fade, 0}}};
}
// Counts bytes: a Korean syllable has three, and takes as long as so many letters.
static float secondsToRead(const std::string& text) {
    return std::clamp(1 + static_cast<float>(text.size()) / 18, 2.0f, 7.0f);
}

constexpr float lowest = 44; // with one line

// Fits the strip to its text. A text that is wider than the screen gets several lines.
static void fit(Rect& strip, Label& label, float margins) {
    const float wanted = label.preferredWidth() + margins;
    const float most = Rect::of(*strip.object()->parent()).size().x - 20;
    label.wraps = wanted > most;
    strip.setSize({std::min(wanted, most), lowest});
    strip.setSize({strip.size().x, std::max(lowest, label.preferredHeight() + 16)});
}

void FadingStrip::onCreate() {
    if (root->alphaCurve.length() == 0) root->alphaCurve = curveFor(2);
    root->onComplete = [this] { object()->setActive(false); };
}

void FadingStrip::show(Label& label, const std::string& text) {
    Curve& curve = root->alphaCurve;
    if (curve == curveFor(curve.length())) curve = curveFor(secondsToRead(text));
    object()->setActive(true);
    root->object()->setActive(false); // it begins anew when it is shown
    root->object()->setActive(true);
    label.setText(text);
    fit(Rect::of(*root->object()), label, static_cast<float>(widthAdd));
    SoundPlayer::PlaySfx("toast_message");
}

void FadingStrip::makeStrip(const char* label) {
    auto& canvas = object()->need<Canvas>();
    canvas.sortingOrder = 1210; // also over the console: else nobody reads there that a command is refused
    canvas.reference = {1280, 720}; // it grows with the screen, as all windows do
    auto* strip = SceneObject::create("root", object());
    Rect::of(*strip).place(format("top 120 width 400 height {0}", lowest));
    auto* back = strip->add<Image>();
    back->style = "note"; // the studs of a window would lie on its text
    back->catchesPointer = false;
    auto* text = SceneObject::create(label, strip);
    Rect::of(*text).place("left 12 right 12 top 0 bottom 0");
    text->need<Label>().alignment = {0.5f, 0.5f};
    text->get<Label>()->wraps = false;
}

} // namespace game
