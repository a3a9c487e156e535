/*
 * Shows the collections of one type, filtered and sorted, and remembers which is selected. Set and
 * both filter handlers end in UpdateFiltered, which rebuilds filtered_ through findWanted, sorts
 * it, repairs the selection and hands the rows to the grid; the grid then has them drawn by index.
 * Period collections use the switches in objPeriodFilter, entered once in periodFilters_, while
 * the other types use the saved includeCompleted tab.
 */
#include "client/collections/sets/CollectionListWidget.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/collections/sets/CollectionListItem.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "state/collections/CollectionStock.h"

namespace game {

AUTHORED(CollectionListWidget, WidgetBase, rows<CollectionListItem>(grid), includeCompleted, btnPeriodFilter,
         btnPeriodFilterExit, objPeriodFilter, optional(nothing))

void CollectionListWidget::onCreate() {
    includeCompleted->callback = [this](TabMenu&) { ToggleIncludeCompleted(); };
    onClick(btnPeriodFilter, [this] { EngineHelper::setActive(objPeriodFilter, true); });
    const auto closeFilter = [this] { EngineHelper::setActive(objPeriodFilter, false); };
    onClick(btnPeriodFilterExit, closeFilter);
    InnerPanel::on(*objPeriodFilter, closeFilter);
    EngineHelper::setActive(objPeriodFilter, false);
}

void CollectionListWidget::Set(CollectionType type, Callback callback) {
    callback_ = std::move(callback);
    type_ = type;
    includeCompleted->setSelected(ClientSaveData::CollectionListIncludeCompleted.get());
    UpdateFiltered();
}

void CollectionListWidget::SetPeriodFilter(CollectionType tabType) {
    // The period panel has a switch of its own for completed collections, so the tab is hidden
    // there; findWanted makes the same choice.
    EngineHelper::setActive(btnPeriodFilter, tabType == CollectionType::Period);
    EngineHelper::setActive(includeCompleted, tabType != CollectionType::Period);
    EngineHelper::setActive(objPeriodFilter, false);
}

void CollectionListWidget::ToggleIncludeCompleted() {
    // Toggled before it is saved and before UpdateFiltered, as both read the new state from the
    // tab.
    TabMenu::Toggle(*includeCompleted);
    ClientSaveData::CollectionListIncludeCompleted.set(includeCompleted->selected());
    if (Session::IsManager() && click_.click())
        CollectionWindow::CheatToggle(Data::CollectionTable()->getEnabledIds());
    UpdateFiltered();
    WindowManager::Invalidate(); // another one may be selected
}

// --- Which there are, and in which order ---

namespace {

std::vector<MonsterAbilityType> wantedAbilities(const CollectionTable& table) {
    std::vector<MonsterAbilityType> wanted = table.GetUsingAbilityList();
    // Nothing selected gives an empty list, which findWanted takes as no filter at all.
    std::erase_if(wanted, [](auto each) { return !ClientSaveData::GetCollectionStatFilterSelected(each); });
    return wanted;
}

// Those that can take something or be completed come first, then those that were begun.
int32_t sortOrderOf(const CollectionData& data, const TeamInfo& team, bool hasNews) {
    // Lower comes first. Id 50 stays 50 when untouched, becomes -999,950 when begun and
    // -10,999,950 when begun with news; the groups stay apart as long as ids are below a million.
    int32_t order = data.id;
    if (team.isCollectionCompleted(data.id)) order += 1'000'000;
    if (team.getCollectionImprinteds(data.id)) order -= 1'000'000;
    if (hasNews) order -= 10'000'000;
    return order;
}

} // namespace

std::vector<CollectionListWidget::Entry> CollectionListWidget::findWanted() const {
    std::vector<Entry> found;
    const CollectionTable* const table = Data::GetTable<CollectionTable>();
    const TeamInfo* const team = Session::getTeamInfo();
    if (!table || !team) return found;
    const bool isPeriod = type_ == CollectionType::Period;
    const bool keepsCompleted = isPeriod ? isOn(FilterType::includeCompleted) : includeCompleted->selected();
    const auto wanted = wantedAbilities(*table);
    const CollectionStock stock(*team);
    const DateTimeOffset now = TimeUtil::Now();
    for (const CollectionData* const each : table->get(type_)) {
        if (!each->IsInEventTime(now) || (isPeriod && !ActivePeriodFilter(each->type))) continue;
        if (!keepsCompleted && team->isCollectionCompleted(each->id)) continue;
        if (!wanted.empty() && !CollectionData::HasAbility(*each, wanted)) continue;
        // The stock is asked last, only for collections that passed the other filters, and the
        // answer is kept for both the order and the row.
        const bool hasNews = stock.HasImprintableMaterial(*each);
        found.push_back({sortOrderOf(*each, *team, hasNews), each, hasNews});
    }
    return found;
}

void CollectionListWidget::UpdateFiltered() {
    // The switches have to be entered before findWanted reads them, or no kind would count as
    // selected.
    if (type_ == CollectionType::Period) PeriodFilterInit();
    filtered_ = findWanted();
    std::ranges::sort(filtered_, {}, &Entry::sortOrder);
    // A selection that was filtered out moves to the first row, or to null in an empty list.
    // callback_ is not called for this, so callers have to refresh whoever shows the selection.
    if (std::ranges::find(filtered_, selected_, &Entry::data) == filtered_.end())
        selected_ = filtered_.empty() ? nullptr : filtered_.front().data;
    EngineHelper::setActive(nothing, filtered_.empty());
    grid->SetData(this, true);
}

void CollectionListWidget::Set(int32_t idx, SceneObject& cell, bool force) {
    // idx is not checked: it has to come from the current filtered_.
    const Entry& entry = filtered_[static_cast<std::size_t>(idx)];
    auto& item = cell.need<CollectionListItem>();
    item.Set({entry.data, entry.data == selected_, entry.hasNews}, force,
             [this](const CollectionData& data) { OnClicked(data); });
}

void CollectionListWidget::OnClicked(const CollectionData& data) {
    selected_ = &data;
    // A copy is called, so the function stays alive even if the call leads to Set and replaces
    // callback_.
    if (const auto call = callback_) call(data);
}

// --- The panel for those that last some time ---

void CollectionListWidget::PeriodFilterInit() {
    if (!periodFilters_.empty()) return;
    const auto all = Data::CollectionTable()->get(CollectionType::Period);
    for (auto* const each : objPeriodFilter->allInTree<CollectionPeriodFilterElement>(true)) {
        // A kind without a single collection in the table is hidden and left out of
        // periodFilters_; otherwise its switch, which the player cannot reach, could keep All from
        // turning on.
        const bool isOffered = !each->isKind() || std::ranges::any_of(all, [each](const auto* data) {
            return each->Equals(data->type);
        });
        each->object()->setActive(isOffered);
        if (!isOffered) continue;
        each->updateFilter = [this](CollectionPeriodFilterElement& changed) { PeriodFilterUpdate(changed); };
        each->Init();
        periodFilters_[each->filterType] = each;
    }
}

bool CollectionListWidget::isOn(FilterType type) const {
    const auto found = periodFilters_.find(type);
    // A switch that was not entered counts as off, and turn ignores it.
    return found != periodFilters_.end() && found->second && found->second->selectTab->selected();
}
void CollectionListWidget::turn(FilterType type, bool on) {
    const auto found = periodFilters_.find(type);
    if (found != periodFilters_.end() && found->second) found->second->selectTab->setSelected(on);
}

bool CollectionListWidget::ActivePeriodFilter(CollectionType type) const {
    return std::ranges::any_of(periodFilters_, [&](const auto& each) {
        return each.second && each.second->Equals(type) && each.second->selectTab->selected();
    });
}

std::vector<bool> CollectionListWidget::kindStates() const {
    std::vector<bool> states;
    for (const auto& [type, each] : periodFilters_) {
        if (each && each->isKind()) states.push_back(each->selectTab->selected());
    }
    return states;
}

// Without any kind selected the list is empty, so "include completed" makes no sense alone.
void CollectionListWidget::PeriodFilterUpdate(CollectionPeriodFilterElement& changed) {
    const bool isNowOn = changed.selectTab->selected();
    if (changed.filterType == FilterType::All) {
        for (const auto& [type, each] : periodFilters_) {
            if (each && each->isKind()) each->selectTab->setSelected(isNowOn);
        }
    }
    // Read after All has been applied, so the states are the new ones. With three kinds on,
    // turning one off gives one false, which turns All off; turning the last one off also clears
    // includeCompleted.
    const auto kinds = kindStates();
    const bool any = std::ranges::count(kinds, true) > 0;
    if (changed.filterType == FilterType::includeCompleted && isNowOn && !any)
        Toast::ShowMsg(Toast::Key("collectionPeriodFilterIncludeCompletedFail"));
    if (changed.isKind()) turn(FilterType::All, std::ranges::count(kinds, false) == 0);
    if (!any) turn(FilterType::includeCompleted, false);
    UpdateFiltered();
    WindowManager::Invalidate();
}

} // namespace game
