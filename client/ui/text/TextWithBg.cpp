/*
 * Fits the background to the text's preferred size plus margin_, which is measured once, and
 * addMargin.
 */
#include "client/ui/text/TextWithBg.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TextWithBg, Component, rectBg, addMargin)

Label& TextWithBg::label() {
    if (!txt_) {
        txt_ = &object()->need<Label>();
        // Has to come before the first new text: a background 120 wide around an object 100 wide
        // keeps 20.
        margin_ = rectBg->size() - Rect::of(*object()).size();
    }
    return *txt_;
}

void TextWithBg::setText(std::string value) {
    label().setText(std::move(value));
    layout();
}

void TextWithBg::setFormat(const FormatArg& obj) {
    GUIHelper::setParamToLocalString(&label(), {obj});
    layout();
}

void TextWithBg::layout() {
    const Vector2 size = margin_ + addMargin + Vector2(txt_->preferredWidth(), txt_->preferredHeight());
    GUIHelper::setSize(rectBg, size.x, size.y);
}

} // namespace game
