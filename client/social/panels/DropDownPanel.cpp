/*
 * Unfolds a panel below a menu button and folds it away again. SetBtn takes over the callback of
 * the button, so that a click toggles the panel, and onFrame then keeps the panel's place and the
 * button's light in step with it. onCreate must run before the first Show, as it measures the
 * height at which the unfolding ends.
 */
#include "client/social/panels/DropDownPanel.h"

#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "engine/animation/Tween.h"

namespace game {

AUTHORED(DropDownPanel, WidgetBase, widgetPanel, Btn_Close)

void DropDownPanel::onCreate() {
    height_ = Rect::of(*object()).size().y;
    widgetPanel->setActive(false);
    onClick(Btn_Close, [this] { Show(false); });
    InnerPanel::on(*widgetPanel, [this] { Show(false); });
}

void DropDownPanel::SetBtn(TabMenu& button) {
    btn_ = &button;
    button.callback = [this](TabMenu&) { OpenOrClose(); };
    calcPosition();
}

// Places the panel below its button, which may move with the main menu.
void DropDownPanel::calcPosition() {
    if (!btn_) return;
    const Rect& button = Rect::of(*btn_->object());
    object()->setPosition(btn_->object()->position());
    const Vector2 size = button.size();
    // For a button of 100 by 40 with its pivot at 0.5, 0.5 the panel moves 50 - 11 = 39 to the
    // left and 20 down: to the lower edge, 11 in from the left one.
    object()->setLocalPosition(object()->localPosition() -
                               Vector3(size.x * button.pivot.x - 11, size.y * button.pivot.y, 0));
}

void DropDownPanel::setHeight(float height) {
    Rect& rect = Rect::of(*object());
    rect.setSize({rect.size().x, height});
}

void DropDownPanel::Show(bool show) {
    if (!show) return widgetPanel->setActive(false);
    calcPosition();
    prepare();
    widgetPanel->setActive(true);
    // Must follow setActive, since the lists built on this panel return at once from DoInvalidate
    // while isOpened is false.
    DoInvalidate();
    Tween::number(this, 0, height_, 0.3f, [this](float height) { setHeight(height); },
                  {.ease = Ease::OutSine});
}

void DropDownPanel::onFrame() {
    WidgetBase::onFrame();
    if (!btn_) return;
    // A button that is hidden takes its panel along. This comes before the next line, so the light
    // goes out in the same frame.
    if (isOpened() && !btn_->object()->active()) Show(false);
    if (btn_->selected() != isOpened()) btn_->setSelected(isOpened());
    if (isOpened()) calcPosition();
}

void DropDownPanel::onDisable() {
    Tween::finishAll(this);
}

} // namespace game
