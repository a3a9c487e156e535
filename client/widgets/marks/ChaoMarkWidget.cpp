/*
 * Shows a grade as a badge whose picture file is named by the grade's number, and hides it for
 * None.
 */
#include "client/widgets/marks/ChaoMarkWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ChaoMarkWidget, WidgetBase, sprite, setNative)

void ChaoMarkWidget::Set(ChaoGrade step) {
    object()->setActive(step != ChaoGrade::None);
    // None leaves step_ alone, so the same grade coming back needs no new picture.
    if (step == ChaoGrade::None || step == step_) return;
    step_ = step;
    const TexturePath path(format("Images/main_default/chao_grade_{0}.png", static_cast<int32_t>(step)));
    if (GUIHelper::setSprite(sprite, path) && setNative) sprite->setNativeSize();
}
void ChaoMarkWidget::setAlpha(float alpha) {
    GUIHelper::setAlpha(sprite, alpha);
}

} // namespace game
