/*
 * Keeps registered effects in lists by type, ordered by delay, and plays a list in one coroutine.
 * Each change to a list raises its counter, by which a running row notices that its indices may no
 * longer fit.
 */
#include "client/widgets/links/UILinkActionManager.h"

#include <algorithm>

#include "client/widgets/links/UILinkActionElement.h"

namespace game {

void UILinkActionManager::registerUILink(UILinkActionElement& element) {
    Links& links = links_[element.curType];
    if (std::find(links.elements.begin(), links.elements.end(), &element) != links.elements.end()) return;
    links.elements.emplace_back(&element);
    // Negative delays all count as -1; equal ones keep the order in which they were registered.
    std::ranges::stable_sort(links.elements, {},
                             [](const auto& each) { return std::max(each->delayTime, -1.f); });
    ++links.changes;
}
void UILinkActionManager::unregisterUILink(UILinkActionElement& element) {
    Links& links = links_[element.curType];
    if (std::erase(links.elements, &element) > 0) ++links.changes;
}

void UILinkActionManager::actionUILink(LinkUIType type) {
    if (!links_[type].elements.empty()) start(actionUiLink(type));
}
Routine UILinkActionManager::actionUiLink(LinkUIType type) {
    const Links& links = links_.at(type);
    const int32_t changes = links.changes;
    for (std::size_t i = 0; links.changes == changes && i < links.elements.size(); ++i) {
        const Ref<UILinkActionElement> element = links.elements[i];
        // The waits add up: delays of 0, 1 and 2 play at 0, 1 and 3 seconds.
        if (element->delayTime > 0) co_await seconds(element->delayTime);
        if (links.changes == changes) element->ActionUI();
    }
}

} // namespace game
