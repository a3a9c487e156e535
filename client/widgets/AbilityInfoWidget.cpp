#include "client/widgets/AbilityInfoWidget.h"

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AbilityInfoWidget, WidgetBase, elems)

void AbilityInfoWidget::Set(const std::shared_ptr<MonsterInfo>& info) {
    release();
    context_ = MonsterAbilityContextFactory::Alloc(info);
    Invalidate();
}

void AbilityInfoWidget::release() {
    MonsterAbilityContextFactory::Release(context_);
    context_ = nullptr;
}

void AbilityInfoWidget::DoInvalidate() {
    if (!context_) return;
    context_->applyAndCalcAll();
    for (AbilityElementWidget* const each : elems) each->Set(*context_);
}

} // namespace game
