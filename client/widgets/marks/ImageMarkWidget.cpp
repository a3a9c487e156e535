/*
 * Puts a picture on a tab, with setters whose result tells whether there is an image at all. A
 * derived mark shows itself only on the tab of the player's current field.
 */
#include "client/widgets/marks/ImageMarkWidget.h"

#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ImageMarkWidget, IImageMark, optional(sprite), setNative)
AUTHORED(MyLocationWidget, ImageMarkWidget)

void ImageMarkWidget::onCreate() {
    if (!sprite) sprite = object()->get<Image>();
}

bool ImageMarkWidget::SetSpriteTexture(const TexturePath& texPath, bool nativeSize) {
    if (sprite) GUIHelper::setSprite(sprite, texPath);
    return SetNativeSize(nativeSize);
}
bool ImageMarkWidget::SetNativeSize(bool on) {
    if (sprite && on) sprite->setNativeSize();
    return sprite;
}
bool ImageMarkWidget::SetSpriteAlpha(float alpha) {
    GUIHelper::setAlpha(sprite, alpha);
    return sprite;
}

void MyLocationWidget::OnApply(const std::string& text) {
    // Without a main UI the field stays empty, which hides the mark. Otherwise the tab's text must
    // equal the built field name exactly.
    const std::string field = IMainUI::instance ? CurrentBattle::getFieldId() : "";
    object()->setActive(!field.empty() && FieldDescTool::buildFieldName(field) == text);
}

} // namespace game
