#include "client/ui/toasts/FadingStrip.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(FadingStrip, Component, root, widthAdd)

// That of strips whose template has none.
static Curve curveFor(float seconds) {
    constexpr float fade = 0.5f;
    return {{{0, 1}, {seconds - fade, 1, 0, -1 / fade}, {seconds, 0, -1 / fade, 0}}};
}
// By its bytes: a Korean syllable has three, and takes as long as so many letters.
static float secondsToRead(const std::string& text) {
    return std::clamp(1 + static_cast<float>(text.size()) / 18, 2.0f, 7.0f);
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
    Rect& strip = Rect::of(*root->object());
    strip.setSize({label.preferredWidth() + static_cast<float>(widthAdd), strip.size().y});
    SoundPlayer::PlaySfx("toast_message");
}

void FadingStrip::makeStrip(const char* label) {
    object()->need<Canvas>().sortingOrder = 1000;
    auto* strip = SceneObject::create("root", object());
    Rect::of(*strip).place("top 120 width 400 height 44");
    auto* back = strip->add<Image>();
    back->style = "window";
    back->catchesPointer = false;
    auto* text = SceneObject::create(label, strip);
    Rect::of(*text).place("left 0 right 0 top 0 bottom 0");
    text->need<Label>().alignment = {0.5f, 0.5f};
    text->get<Label>()->wraps = false;
}

} // namespace game
