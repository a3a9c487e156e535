/*
 * Leads from a choice of category or item name to a search in the result list. A category with one
 * filter is searched at once; one with several first asks for a part through the subtabs; the tab
 * without data opens the name search instead. Class searches combine selectedFilter_ with the
 * current options. Show connects the handlers before it fills the tabs, since selecting a tab may
 * already start a search.
 */
#include "client/store/market/ExchangeSearchWindow.h"

#include "client/ui/windows/Window.h"
#include "data/store/ExchangeCategoryTable.h"

namespace game {

AUTHORED(ExchangeSearchWindow, WidgetBase, searchResults, tabs, within(subTabObj, subtabs), searchItemType,
         searchOption)

// A category, or the search by name.
class ExchangeSearchWindow::TabData : public ITabData {
public:
    const ExchangeCategoryData* const data; // null for the latter

    explicit TabData(const ExchangeCategoryData* data) : data(data) {}
    std::string getText() const override {
        return textOf("exchangecategory", data ? data->name : std::string("search"));
    }
};

class ExchangeSearchWindow::SubTabData : public ITabData {
public:
    // Refers into the category table without a copy, so the table's entry must outlive the tab.
    const ExchangeCategoryFilter& filter;

    explicit SubTabData(const ExchangeCategoryFilter& filter) : filter(filter) {}
    std::string getText() const override { return textOf("exchangecategory", filter.name); }
};

void ExchangeSearchWindow::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    searchItemType->Show(false);
    searchItemType->callback = [this](ItemType type) { OnItemSearch(type); };
    searchOption->Init([this](const auto&) { GetExchangeListFromServer(); });
    searchResults->Show(true);
    // The name search takes index 0, so the table's first category is at 1; without the table the
    // name search is the only tab.
    std::vector<std::shared_ptr<TabData>> all{std::make_shared<TabData>(nullptr)};
    if (const auto* const categories = Data::GetTable<ExchangeCategoryTable>()) {
        for (const ExchangeCategoryData* each : categories->GetAll())
            all.push_back(std::make_shared<TabData>(each));
    }
    tabs->init([this](const std::shared_ptr<TabData>& tab) { OnCategorySelected(*tab); }, 1, all);
}

void ExchangeSearchWindow::DoInvalidate() {
    searchResults->DoInvalidate();
    searchOption->DoInvalidate();
}

// --- Categories ---

void ExchangeSearchWindow::OnCategorySelected(const TabData& tab) {
    subTabObj->setActive(false);
    searchItemType->Show(false);
    // Ranges in the grade panel that weren't applied are dropped here, so they can't slip into the
    // next search.
    searchOption->filterGrade->OnClose();
    if (!tab.data) return searchItemType->showPanel();
    const auto& filters = tab.data->filters;
    if (filters.size() == 1) return selectFilter(filters[0].filterId);
    std::vector<std::shared_ptr<SubTabData>> parts;
    // Taken by reference, since SubTabData keeps one: a copy made by the loop would be gone after
    // its turn.
    for (const ExchangeCategoryFilter& each : filters) parts.push_back(std::make_shared<SubTabData>(each));
    subtabs->init([this](const std::shared_ptr<SubTabData>& part) { selectFilter(part->filter.filterId); },
                  -1, parts);
    subtabs->SetSelected(nullptr);
    subTabObj->setActive(true);
}

void ExchangeSearchWindow::selectFilter(int32_t filterId) {
    selectedFilter_ = filterId;
    subTabObj->setActive(false);
    GetExchangeListFromServer();
}

// --- Searches ---

void ExchangeSearchWindow::GetExchangeListFromServer() {
    searchResults->SearchByClass(selectedFilter_, searchOption->MakeSearchOption());
}

// Searches for an item by its type, without regard to classes.
void ExchangeSearchWindow::OnItemSearch(ItemType itemType) {
    searchItemType->Show(false);
    auto option = searchOption->MakeSearchOption();
    // Grade, strengthening, tier and order still apply. The class filter itself keeps its setting,
    // since option is a copy.
    option.raceType = RaceType::None;
    searchResults->SearchByItemType(itemType, option);
}

} // namespace game
