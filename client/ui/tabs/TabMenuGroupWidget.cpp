/*
 * Fills a bar with tabs for a list of data and ties the selection to the data, not to a position.
 * The order in show matters: findTabs makes tabs_ at least as long as datas_, initTabs then pairs
 * both by index and carries an old mark over, and after that a first tab may be selected, which
 * calls out through callback_. Clicks and SetSelected with a listed piece of data both end in
 * select.
 */
#include "client/ui/tabs/TabMenuGroupWidget.h"

#include <algorithm>
#include <cmath>

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Templates.h"
#include "engine/ui/layout/Flow.h"

namespace game {

AUTHORED(TabMenuGroupWidget, Component)

// --- Set-up ---

void TabMenuGroupWidget::show(int32_t defaultTabIdx, const ComponentType& tabType) {
    findTabs(tabType);
    initTabs();
    const int32_t idx = firstToSelect(defaultTabIdx);
    if (idx >= 0) select(*tabs_[idx]);
    // The callback that select runs may have removed this component, so alive() is asked before
    // object() is used again.
    if (!alive()) return;
    if (auto* scrollView = GUIHelper::getParent<ScrollView>(object())) {
        scrollView->setNormalizedPosition({0, 1});
    }
}

void TabMenuGroupWidget::findTabs(const ComponentType& tabType) {
    tabs_.clear();
    for (SceneObject* child : object()->children()) {
        child->setActive(true);
        if (auto* tab = child->get<TabMenu>()) tabs_.emplace_back(tab);
    }
    // The copies below need a tabs_[0], so a bar without one first gets a bare tab of the type
    // that the data asks for.
    if (tabs_.empty()) {
        SceneObject* first = SceneObject::create("tab", object());
        first->addBare(tabType.make());
        tabs_.emplace_back(first->get<TabMenu>());
    }
    // With two tabs and five pieces of data this makes three copies. Surplus tabs stay in the
    // list, and initTabs hides them.
    while (tabs_.size() < datas_.size()) {
        SceneObject* copy = Templates::copy(*tabs_[0]->object(), object());
        tabs_.emplace_back(copy->get<TabMenu>());
    }
}

// The mark goes with its data, which may have another place now.
void TabMenuGroupWidget::initTabs() {
    // Has to be read before the loop below sets the marks anew. If no tab shows a mark, as after
    // SetSelected with null, the selected data gets none back either.
    const bool isMarked = std::ranges::any_of(tabs_, [](const auto& tab) { return tab->selected(); });
    const int32_t marked = isMarked && selectedData_ ? find(*selectedData_) : -1;
    for (int32_t i = 0; i < static_cast<int32_t>(tabs_.size()); ++i) {
        TabMenu& tab = *tabs_[i];
        tab.callback = [self = Ref(this)](TabMenu& clicked) {
            if (self) self->select(clicked);
        };
        tab.setSelected(i == marked);
        if (i < static_cast<int32_t>(datas_.size()) && datas_[i]) {
            tab.init(*datas_[i]);
            datas_[i]->initNotifier(tab, tab.notifier);
            if (tab.notifier) tab.notifier->Register();
        }
        tab.object()->setActive(isValid(i));
    }
}

// --- Selection ---

int32_t TabMenuGroupWidget::find(const ITabData& data) const {
    // Goes by isSame, so a selection survives a refill with new objects that count as the same.
    const auto at =
        std::ranges::find_if(datas_, [&](const Data& each) { return each && each->isSame(data); });
    return at == datas_.end() ? -1 : static_cast<int32_t>(at - datas_.begin());
}

bool TabMenuGroupWidget::isValid(int32_t idx) const {
    // Index and null are tested first, because the predicate gets the data by reference.
    const bool isThere = idx >= 0 && idx < static_cast<int32_t>(datas_.size()) && datas_[idx];
    return isThere && isValidPredicate_(*datas_[idx]);
}

int32_t TabMenuGroupWidget::firstToSelect(int32_t defaultTabIdx) const {
    // A negative default or a selection that is still offered means that nothing is selected anew.
    // Otherwise the search starts at 0, not at the default: with default 2 and only 1 and 3 valid,
    // the result is 1.
    const bool isKept = selectedData_ && find(*selectedData_) >= 0 && isValidPredicate_(*selectedData_);
    if (defaultTabIdx < 0 || isKept) return -1;
    if (isValid(defaultTabIdx)) return defaultTabIdx;
    for (int32_t i = 0; i < static_cast<int32_t>(datas_.size()); ++i) {
        if (isValid(i)) return i;
    }
    return -1;
}

// The callback may fill the bar anew.
void TabMenuGroupWidget::select(const TabMenu& tab) {
    // Cleared first, so that a tab without data leaves nothing selected and the callback is not
    // run.
    selectedData_ = nullptr;
    for (std::size_t i = 0; i < tabs_.size(); ++i) {
        const bool isIt = tabs_[i] == &tab;
        if (tabs_[i]) tabs_[i]->setSelected(isIt);
        if (isIt && i < datas_.size()) selectedData_ = datas_[i];
    }
    const Data data = selectedData_;
    const auto callback = callback_;
    if (data) callback(data);
}

void TabMenuGroupWidget::SetSelected(const std::shared_ptr<ITabData>& tabData) {
    // The very pointer has to be in the list here, unlike in find. Other data changes no
    // selection, and the bar then scrolls to its start.
    const auto at = std::ranges::find(datas_, tabData);
    int32_t idx = 0;
    if (!tabData) {
        for (TabMenu* tab : tabs_) {
            if (tab) tab->setSelected(false);
        }
    } else if (at != datas_.end()) {
        idx = static_cast<int32_t>(at - datas_.begin());
        select(*tabs_[idx]);
    }
    if (alive()) setScrollPos(idx);
}

// --- Scrolling ---

void TabMenuGroupWidget::setScrollPos(int32_t idx) {
    auto* scrollView = GUIHelper::getParent<ScrollView>(object());
    if (!scrollView || !scrollView->content) return;
    Layout::rebuildTree(*scrollView->content->object()); // the tabs may be new
    scrollView->setNormalizedPosition({0, 1});
    const auto count = static_cast<int32_t>(datas_.size());
    if (idx >= count) return;
    const int32_t lines = calcViewLineCount(*scrollView);
    // With 12 pieces of data, 2 lines and idx 5, way is 5 / 10 = 0.5. An idx of 11 would give 1.1
    // and is clamped to 1. A vertical view has its start at 1, hence the 1 - share below.
    const float way = lines < count ? static_cast<float>(idx) / static_cast<float>(count - lines) : 0;
    const float share = std::clamp(way, 0.0f, 1.0f);
    const Vector2 now = scrollView->normalizedPosition();
    scrollView->setNormalizedPosition(scrollView->vertical ? Vector2(now.x, 1 - share)
                                                           : Vector2(share, now.y));
}

int32_t TabMenuGroupWidget::calcViewLineCount(const ScrollView& scrollView) const {
    const auto* grid = object()->get<GridLayout>();
    const Vector2 spacing = grid ? grid->spacing : Vector2();
    const Vector2 bar = Rect::of(*object()).size() + spacing;
    const Vector2 view = Rect::of(*scrollView.object()).size();
    const float length = scrollView.vertical ? bar.y : bar.x;
    // Keeps a bar without any extent from dividing by zero.
    if (length <= 0) return 1;
    return static_cast<int32_t>(std::ceil((scrollView.vertical ? view.y : view.x) / length)) + 1;
}

void TabMenuGroupWidget::bare() {
    Flow::addTo(*object(), "none");
    if (auto* const flow = object()->get<Flow>()) flow->padding = {}; // else its template has another layout
}

} // namespace game
