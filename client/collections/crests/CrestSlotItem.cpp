/*
 * Draws one slot of the crest board from the state that its owner passes to Set. The state is
 * stored first, because DoInvalidate reads nothing else and may run again later without a new Set.
 * The effect of a new crest runs beside this on its own timer.
 */
#include "client/collections/crests/CrestSlotItem.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CrestBuffTable.h"

namespace game {

AUTHORED(CrestSlotItem, WidgetBase, bingoed, locked, locked2, abilIcon, jemImage, abilValue,
         optional(fxObtain), optional(ground), colors)

using EngineHelper::setActive;

void CrestSlotItem::Set(const State& state, bool obtainFx) {
    state_ = state;
    // A locked slot kept its crest, so it gets no effect even when the whole board was drawn anew.
    if (obtainFx && !state.isLocked) playObtained();
    DoInvalidate();
}

void CrestSlotItem::playObtained() {
    constexpr float seconds = 1.5f;
    setActive(fxObtain, false); // it begins anew
    setActive(fxObtain, true);
    // The old timer must go first. Otherwise a second crest 1 second after the first would lose
    // its effect after 0.5 seconds instead of 1.5.
    obtained_.stop();
    obtained_ = startForLife(EngineHelper::HideAfter(fxObtain, seconds));
}

Color CrestSlotItem::colorOf(const CrestBuffData& crest) const {
    // Crest colours count from 1, so colour 1 takes colors[0]. A 0 or a number past the list gives
    // white.
    const int32_t i = crest.color - 1;
    return i >= 0 && i < std::ssize(colors) ? colors[static_cast<std::size_t>(i)] : Color{1, 1, 1, 1};
}

void CrestSlotItem::DoInvalidate() {
    const CrestBuffData* const crest = state_.crest;
    setActive(bingoed, state_.isInBingo);
    setActive(locked, state_.isLocked);
    setActive(locked2, state_.isLocked);
    for (Component* const part : std::initializer_list<Component*>{abilIcon, jemImage, abilValue})
        setActive(part, crest);
    setActive(ground, crest);
    if (!crest) return;
    if (ground) ground->color = colorOf(*crest);
    MonsterDescTool::setAbilityIcon(abilIcon, crest->buff.abilityType);
    abilValue->setText("+" + crest->buff.amount.ToString());
    GUIHelper::setSprite(jemImage, crest->texture);
}

} // namespace game
