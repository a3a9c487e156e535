#include "client/ui/toasts/FadingStrip.h"

#include "client/app/sound/SoundPlayer.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(FadingStrip, Component, root, widthAdd)

void FadingStrip::onCreate() {
    if (root->alphaCurve.length() == 0) root->alphaCurve = Curve::Parse("0 1, 3.5 1, 4 0");
    root->onComplete = [this] { object()->setActive(false); };
}

void FadingStrip::show(Label& label, const std::string& text) {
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
