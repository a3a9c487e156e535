/*
 * Fills a list of ability lines from one context, so that all of them tell of the same unit.
 */
#include "client/widgets/AbilityInfoWidget.h"

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AbilityInfoWidget, WidgetBase, elems)

void AbilityInfoWidget::Set(const std::shared_ptr<MonsterInfo>& info) {
    const auto context = MonsterAbilityContextFactory::Alloc(info);
    Set(*context);
    // The lines have read what they need by now. A return before this would leave the context with
    // nobody to give it back.
    MonsterAbilityContextFactory::Release(context);
}

void AbilityInfoWidget::Set(const MonsterAbilityContext& context) {
    for (AbilityElementWidget* const each : elems) each->Set(context);
}

void AbilityInfoWidget::Clear() {
    for (AbilityElementWidget* const each : elems) each->Clear();
}

} // namespace game
