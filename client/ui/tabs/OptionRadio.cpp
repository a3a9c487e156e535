/*
 * Ties a row of tabs to a saved option, where the position of a tab is the value. The option sets
 * the selected tab, and a change of tab is written back to the option before the callback runs.
 * Call init first, as the other paths use the option it stores.
 */
#include "client/ui/tabs/OptionRadio.h"

#include <algorithm>

#include "client/app/options/SystemOption.h"
#include "core/containers/ContainerExtention.h"
#include "core/text/NumberText.h"
#include "engine/look/PartName.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Flow.h"

namespace game {

AUTHORED(OptionRadio, Component, btns)

TabMenuGroup& OptionRadio::group() {
    if (group_.tabs.empty()) {
        group_.init(btns);
        group_.OnTabChanged = [this](const TabMenu& tab) { onTabChanged(tab); };
    }
    return group_;
}

void OptionRadio::init(SystemOption& option, std::function<void()> onChanged) {
    option_ = &option;
    const auto count = static_cast<int32_t>(btns.size());
    // With three tabs a saved 5 becomes 2; without tabs the value is left alone.
    if (count > 0 && option.get() >= count) option.set(count - 1);
    updateSelected();
    // Stored after the selection is updated, so the new action isn't called for that first
    // selection.
    onChanged_ = std::move(onChanged);
}

void OptionRadio::updateSelected() {
    group().setSelected(ContainerExtention::Get(btns, option_->get()));
}

void OptionRadio::onTabChanged(const TabMenu& tab) {
    const auto at = std::ranges::find(btns, &tab, &Ref<TabMenu>::get);
    option_->set(at == btns.end() ? -1 : static_cast<int32_t>(at - btns.begin()));
    // A copy, since the action may call init and replace onChanged_ while it runs.
    const auto changed = onChanged_;
    if (changed) changed();
}

// Without a template: the name and three values, which are enough for most options.
void OptionRadio::bare() {
    if (!object()->children().empty()) return;
    Flow::addTo(*object());
    SceneObject::create(object()->name, object())->need<Label>().setText(PartName::caption(object()->name));
    for (int32_t value = 0; value < 3; ++value) {
        // The order of creation matters: the tab made third stands for 2.
        btns.emplace_back(&SceneObject::create(toText(value), object())->need<TabMenu>());
    }
}

} // namespace game
