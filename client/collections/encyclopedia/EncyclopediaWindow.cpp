/*
 * Lets the player narrow down the encyclopedia step by step: a main tab brings a table and a
 * detail widget, a sub tab a category, a filter a part of it, and a row one entry. A change of tab
 * or filter ends in buildFilteredDatas, which reads the entries again, settles the selection,
 * redraws and scrolls. A tap on a row only moves the selection and asks for a redraw. Entries are
 * borrowed from the tables and compared by address, so a table has to hand out the same objects
 * each time for a selection to last.
 */
#include "client/collections/encyclopedia/EncyclopediaWindow.h"

#include <algorithm>

#include "client/collections/encyclopedia/EncyclopediaDetailWidgets.h"
#include "client/collections/encyclopedia/EncyclopediaListItem.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Window.h"
#include "data/encyclopedia/EncyclopediaConsumeTable.h"
#include "data/encyclopedia/EncyclopediaCostumeTable.h"
#include "data/encyclopedia/EncyclopediaEquipTable.h"
#include "data/encyclopedia/EncyclopediaMaterialTable.h"
#include "data/encyclopedia/EncyclopediaPetTable.h"
#include "data/encyclopedia/EncyclopediaVehicleTable.h"

namespace game {

AUTHORED(EncyclopediaSources, AcquirableListWidget)
AUTHORED(EncyclopediaWindow, WidgetWindow, tabs, subtabs, Btn_Filter,
         within(filterPanel, rows<EncyclopediaFilterItem>(subfilters)),
         rows<EncyclopediaListItem>(itemListGrid), detailPVC, detailEquip, detailItem, empty, acquirableList)

using EncyclopediaTexts::wordFor;
using EngineHelper::setActive;

// --- The tabs ---

class EncyclopediaWindow::MainTabData : public ITabData {
public:
    using ToText = std::string (*)(const std::string&);

    const std::string type;
    const IEncyclopediaTable* const table; // null without data
    EncyclopediaDetailBaseWidget* const detailWidget;
    // A plain function pointer, so a lambda given here can't capture anything.
    const ToText subCategoryText;

    MainTabData(std::string type, const IEncyclopediaTable* table, EncyclopediaDetailBaseWidget* detailWidget,
                ToText subCategoryText)
        : type(std::move(type)), table(table), detailWidget(detailWidget), subCategoryText(subCategoryText) {}
    std::string getText() const override { return wordFor(type); }
};

class EncyclopediaWindow::SubTabData : public ITabData {
public:
    // Held by reference, so the main tab has to outlive its sub tabs. Its address also tells
    // buildFilteredDatas to which main tab a category belongs.
    const MainTabData& mainTab;
    const std::string category;

    SubTabData(const MainTabData& mainTab, std::string category)
        : mainTab(mainTab), category(std::move(category)) {}
    std::string getText() const override {
        const std::string text = mainTab.subCategoryText(category);
        // The category itself stands in when the text function finds no words for it.
        return text.empty() ? category : text;
    }
};

void EncyclopediaWindow::onCreate() {
    onClick(Btn_Filter, [this] { setActive(filterPanel, !filterPanel->activeSelf()); });
}

void EncyclopediaWindow::Show(bool show) {
    if (show) {
        setActive(acquirableList, false);
        // The tabs are built at the first opening and kept. Pets, vehicles and costumes share one
        // detail widget, consumables and materials another, so a widget alone doesn't tell which
        // tab is chosen.
        if (!tabs->IsInited()) {
            const auto asItIs = [](const std::string& category) { return category; };
            const auto heroName = [](const std::string& race) { return MonsterDescTool::BuildName(race); };
            const std::vector<std::shared_ptr<MainTabData>> all{
                std::make_shared<MainTabData>("pet", Data::GetTable<EncyclopediaPetTable>(), detailPVC,
                                              asItIs),
                std::make_shared<MainTabData>("vehicle", Data::GetTable<EncyclopediaVehicleTable>(),
                                              detailPVC, asItIs),
                std::make_shared<MainTabData>("costume", Data::GetTable<EncyclopediaCostumeTable>(),
                                              detailPVC, wordFor),
                std::make_shared<MainTabData>("equip", Data::GetTable<EncyclopediaEquipTable>(), detailEquip,
                                              heroName),
                std::make_shared<MainTabData>("consume", Data::GetTable<EncyclopediaConsumeTable>(),
                                              detailItem, wordFor),
                std::make_shared<MainTabData>("material", Data::GetTable<EncyclopediaMaterialTable>(),
                                              detailItem, wordFor)};
            tabs->init<MainTabData>([this](const auto& tab) { OnMainTabChanged(*tab); }, 0, all);
        }
        // Runs at each opening, also when the tabs were there before, so that the list is up to
        // date. A selection that is still in the list survives this.
        buildFilteredDatas();
    }
    WidgetWindow::Show(show);
}

// A kind or category without entries is an empty list.
void EncyclopediaWindow::OnMainTabChanged(const MainTabData& mainTab) {
    // Choosing the current tab again must not rebuild the sub tabs.
    if (&mainTab == lastSelectedMainTab_) return;
    // Set before the sub tabs are built, because buildFilteredDatas accepts only a category of
    // this main tab.
    lastSelectedMainTab_ = &mainTab;
    std::vector<std::shared_ptr<SubTabData>> categories;
    if (mainTab.table) {
        for (const std::string& each : mainTab.table->GetSubCategories(Session::IsManager())) {
            // A category without entries gets no tab.
            if (!mainTab.table->GetList(each, "").empty())
                categories.push_back(std::make_shared<SubTabData>(mainTab, each));
        }
    }
    subtabs->init<SubTabData>([this](const auto& tab) { OnSubTabChanged(*tab); }, 0, categories);
    // Comes after the sub tabs, so that a panel which OnSubTabChanged has opened meanwhile is
    // closed again. After a change of main tab the player opens the filters with the button.
    setActive(filterPanel, false);
    // Needed even if no category is left: this is what empties the list and takes away the old
    // details.
    buildFilteredDatas();
}

void EncyclopediaWindow::OnSubTabChanged(const SubTabData& subTab) {
    // The table can't be null here, since OnMainTabChanged makes sub tabs only for a main tab with
    // a table.
    const std::vector<std::string> filters = subTab.mainTab.table->GetSubFilters(subTab.category);
    if (filters.empty()) {
        selectedFilter_.clear();
    } else if (std::ranges::count(filters, selectedFilter_) == 0) {
        selectedFilter_ = filters.front();
    }
    showFilters(filters);
    buildFilteredDatas();
}

void EncyclopediaWindow::showFilters(const std::vector<std::string>& filters) {
    // Without filters the panel is hidden and its cells are left as they are.
    if (!setActive(filterPanel, !filters.empty())) return;
    subfilters->SetData<EncyclopediaFilterItem>(
        filters, [this](const std::string& filter, EncyclopediaFilterItem& cell) {
            cell.title->setText(wordFor(filter));
            setActive(cell.selected, filter == selectedFilter_);
            // The filter is captured by value, because the list it comes from is gone by the time
            // of the click.
            onClick(&cell, [this, filter] { OnSubFilterChanged(filter); });
        });
}

void EncyclopediaWindow::OnSubFilterChanged(const std::string& filter) {
    selectedFilter_ = filter;
    setActive(filterPanel, false);
    buildFilteredDatas();
}

// --- The list ---

void EncyclopediaWindow::buildFilteredDatas() {
    const auto category = subtabs->GetSelected<SubTabData>();
    // The selected sub tab may be missing or still belong to the main tab before. Its entries
    // would then go with the wrong detail widget, so the list stays empty instead.
    const bool isThere = category && &category->mainTab == lastSelectedMainTab_;
    entries_ = isThere ? category->mainTab.table->GetList(category->category, selectedFilter_)
                       : IEncyclopediaTable::Entries();
    // Keeps the selection if it is still listed, else takes the first entry. With entries A, B, C
    // and B selected, B stays and the list scrolls to 1; if the entries become A, C, then A is
    // selected and the position is 0. Without entries the selection is null and begin equals end,
    // which gives 0 as well.
    auto selected = std::ranges::find(entries_, selectedData_);
    if (selected == entries_.end()) selected = entries_.begin();
    selectedData_ = entries_.empty() ? nullptr : *selected;
    // The grid has to get the new entries before it is scrolled to one of them.
    DoInvalidate();
    itemListGrid->setPos(static_cast<int32_t>(selected - entries_.begin()));
}

void EncyclopediaWindow::OnSelected(const IEncyclopediaData& entry) {
    // The entries stay as they are and the list isn't scrolled, so it doesn't jump under the
    // player's finger.
    selectedData_ = &entry;
    Invalidate();
}

void EncyclopediaWindow::DoInvalidate() {
    // An empty filter means that the category isn't divided, and then there is nothing for the
    // button to name.
    if (setActive(Btn_Filter, !selectedFilter_.empty()))
        Btn_Filter->object()->getInTree<Label>()->setText(wordFor(selectedFilter_));
    itemListGrid->SetData<EncyclopediaListItem>(
        entries_, [this](const IEncyclopediaData* entry, EncyclopediaListItem& row) {
            row.Set(*entry, entry == selectedData_);
            onClick(&row, [this, entry] { OnSelected(*entry); });
        });
    // buildFilteredDatas selects something only when a main tab is set, so there is a tab to ask
    // for its widget. Without a selection no widget matches below and the empty sign appears.
    EncyclopediaDetailBaseWidget* const shown = selectedData_ ? lastSelectedMainTab_->detailWidget : nullptr;
    for (EncyclopediaDetailBaseWidget* const each :
         std::initializer_list<EncyclopediaDetailBaseWidget*>{detailPVC, detailEquip, detailItem})
        setActive(each, each == shown);
    setActive(empty, !shown);
    // The widget gets its entry only after the others are hidden and it is active itself.
    if (shown) shown->Set(*selectedData_);
}

// --- Where to get things ---

void EncyclopediaWindow::showAcquirables(bool hasAny) {
    // The list was already filled by the caller, whose result tells whether there is anything in
    // it. So an empty list never covers the window.
    if (!hasAny) return Toast::ShowMsg(Toast::Key("EncyclopediaWindow", "toast_noacquirables"));
    Modal::instance()->Show(*acquirableList->object(), object(), {}, true);
}
void EncyclopediaWindow::ShowAcquirablesItem(ItemType itemType) {
    showAcquirables(acquirableList->Set(itemType));
}
void EncyclopediaWindow::ShowAcquirablesPet(const std::string& petType) {
    showAcquirables(acquirableList->SetPet(petType));
}
void EncyclopediaWindow::ShowAcquirablesVehicle(const std::string& vehicleType) {
    showAcquirables(acquirableList->SetVehicle(vehicleType));
}

} // namespace game
