/*
 * Lists the things of one kind that can be taken apart, previews yield and price, and sends off
 * the chosen ones. The tab decides the kind: buildList starts the grid for it, and the grid turns
 * to this window's RefreshItems for the contents and to GetCheckers for what may still be added.
 * The selection lives in the grid; preview sums it up for DoInvalidate, and extract turns it into
 * a request. A reply or a lost line leads back to OnReset.
 */
#include "client/upgrade/extraction/ExtractWindow.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/LostLine.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "data/craft/ExtractTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/bag/ItemOrder.h"
#include "state/growth/Extraction.h"

namespace game {

AUTHORED(ExtractWindow, WidgetWindow, tabs, selectGrid, rows<ItemIconWidget>(extractRewards), price,
         Btn_Extract, Btn_Reset, Btn_AutoSelect, within(resultWindow, rows<ItemIconWidget>(resultGrid)),
         MaxExtractCount)

struct ExtractWindow::TabData : ITabData {
    const ExtractType type;

    explicit TabData(ExtractType type) : type(type) {}
    std::string getText() const override { return textOf("extracttypes", type); }
};

void ExtractWindow::onCreate() {
    onClick(Btn_Extract, [this] { OnExtractButton(); });
    onClick(Btn_Reset, [this] { OnReset(); });
    onClick(Btn_AutoSelect, [this] { OnAutoSelect(); });
}

void ExtractWindow::Show(bool show) {
    if (show) {
        EngineHelper::setActive(resultWindow, false);
        if (tabDatas_.empty()) {
            for (const ExtractType each : Data::LoadedTable<ExtractTable>().GetCategories()) {
                tabDatas_.push_back(std::make_shared<TabData>(each));
            }
        }
        // Has to come before OnReset, which asks the tabs for the selected kind. The callback
        // serves later switches of the tab, while the call below fills the list for this opening.
        tabs->init([this](const std::shared_ptr<TabData>&) { OnReset(); }, 0, tabDatas_);
        OnReset();
    }
    WidgetWindow::Show(show);
}

ExtractType ExtractWindow::selectedTab() const {
    const auto tab = tabs->GetSelected<TabData>();
    return tab ? tab->type : ExtractType::Item;
}

// --- What there is ---

void ExtractWindow::buildList() {
    // Only the Item tab mixes two types of record in one list. Costume and Equipment share
    // ItemSchema, and RefreshItems tells them apart by handing the tab to Extraction.
    switch (selectedTab()) {
        case ExtractType::Item:
            return selectGrid->Init<ItemSchema, MaterialSchema>(this);
        case ExtractType::Costume:
        case ExtractType::Equipment:
            return selectGrid->Init<ItemSchema>(this);
        case ExtractType::Pet:
            return selectGrid->Init<PetSchema>(this);
        case ExtractType::Vehicle:
            return selectGrid->Init<VehicleSchema>(this);
    }
}

// Lists what can be taken apart, the worst first.
void ExtractWindow::RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) {
    items = mine().inventory.FindAllItems(
        [work = Extraction(selectedTab())](const ItemSchema& item) { return work.suits(item); }, false);
    sortByRating(items, mine().level(), true);
}
void ExtractWindow::RefreshItems(std::vector<std::shared_ptr<MaterialSchema>>& stacks) {
    // The kind is fixed because buildList asks for stacks on the Item tab alone.
    stacks = mine().inventory.FindAllMaterials(
        [work = Extraction(ExtractType::Item)](const MaterialSchema& stack) { return work.suits(stack); });
}
template <class Companion>
static void findCompanions(const auto& all, ExtractType type, std::vector<Companion>& found) {
    // Appends to the list, whereas items and stacks are assigned, so found has to come in empty
    // for a fresh one. The team is passed along because the test for companions takes it too.
    std::ranges::copy_if(all, std::back_inserter(found),
                         [&](const auto& each) { return Extraction(type).suits(mine(), *each); });
}
void ExtractWindow::RefreshItems(std::vector<std::shared_ptr<PetSchema>>& pets) {
    findCompanions(mine().petList, ExtractType::Pet, pets);
}
void ExtractWindow::RefreshItems(std::vector<std::shared_ptr<VehicleSchema>>& vehicles) {
    findCompanions(mine().vehicleList, ExtractType::Vehicle, vehicles);
}

// Makes the others dark once there are enough.
ButtonHandler::Checkers ExtractWindow::needPlace(uint64_t id) const {
    // What is already selected gets no checker, so it can still be given up when the limit is
    // reached. With 50 of 50 chosen, a 51st gets one that fails.
    if (selectGrid->isSelected(id) || selectGrid->GetSelectedCount() < MaxExtractCount) return {};
    return {std::make_shared<ButtonHandler::Checker>(false)};
}
ButtonHandler::Checkers ExtractWindow::GetCheckers(const ItemSchema& item) {
    return needPlace(item.Id);
}
ButtonHandler::Checkers ExtractWindow::GetCheckers(const PetSchema& pet) {
    return needPlace(pet.Id);
}
ButtonHandler::Checkers ExtractWindow::GetCheckers(const VehicleSchema& vehicle) {
    return needPlace(vehicle.Id);
}
ButtonHandler::Checkers ExtractWindow::GetCheckers(const MaterialSchema& stack) {
    // A stack is known to the grid by its type, which takes the place of an id here.
    return needPlace(stack.type());
}

void ExtractWindow::OnReset() {
    buildList();
    Invalidate();
}
void ExtractWindow::OnAutoSelect() {
    // Chosen stacks take up places as well: with 3 of them and a limit of 50, SetDefaultSelect
    // gets 47.
    const auto stacks = static_cast<int32_t>(selectGrid->GetSelectedIdsAndMats().materials.size());
    selectGrid->SetDefaultSelect(MaxExtractCount - stacks);
    Invalidate();
}

// --- What it shows ---

Extraction ExtractWindow::preview() const {
    Extraction work(selectedTab());
    const auto chosen = selectGrid->GetSelectedIdsAndMats();
    for (const auto& each : chosen.things) {
        // The grid hands over things by a common base, so the casts find out which add applies:
        // the one for items or the one for companions. A cast that doesn't fit gives null and is
        // passed over.
        if (const auto* const item = dynamic_cast<const ItemSchema*>(each.get())) work.add(*item);
        if (const auto* const companion = dynamic_cast<const IRebuyable*>(each.get())) work.add(*companion);
    }
    for (const auto& each : chosen.materials) work.add(*each);
    return work;
}

static void showMaterials(SmartGrid& grid, const std::vector<CraftMaterial>& materials) {
    grid.SetData2<ItemIconWidget>(materials, [](const CraftMaterial& each, ItemIconWidget& icon, bool) {
        icon.Set(each.type, each.count, false);
    });
}

void ExtractWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    // The grid is brought up to date first, since the count and the preview below are read from
    // its selection.
    selectGrid->InvalidateAndRelease();
    const int32_t count = selectGrid->GetSelectedCount();
    const Extraction work = preview();
    showMaterials(*extractRewards, work.materials());
    price->Set(PriceInfo(RewardType::Gold, work.price()), 1);
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(Btn_AutoSelect, Checker(count < MaxExtractCount));
    GUIHelper::SetInteractable(Btn_Reset, Checker(count > 0));
    // The check uses the same sum as the price label, so the button and the price shown can't
    // disagree. An empty selection is refused even though there may be nothing to pay.
    GUIHelper::SetInteractable(Btn_Extract, Checker(count > 0), Checker(RewardType::Gold, work.price()));
}

// --- What it does ---

void ExtractWindow::OnExtractButton() {
    if (ContentLocks::get().isLock(ContentLockType::Extract, true)) return;
    // The answer may come when the window no longer exists, so the handler holds a Ref and tests
    // it before the call.
    MessageWindow::ShowYesNo("extractcheck", [self = Ref(this)](MessageWindowResultType answer) {
        if (self && answer == MessageWindowResultType::Yes) self->extract();
    });
}

void ExtractWindow::extract() {
    NetMsg::ExtractItem request;
    request.type = selectedTab();
    // Read after the player's answer and not at the tap on the button, so the request holds what
    // is selected at this moment.
    const auto chosen = selectGrid->GetSelectedIdsAndMats();
    for (const auto& each : chosen.things) request.ids.edit().push_back(each->Id);
    for (const auto& each : chosen.materials) request.materials.edit()[each->type()] = each->num;
    const auto answered = [this](const NetMsg::ExtractItem::Result& reply) { showResult(reply); };
    // After other errors the selection is left as it is, and the player can try again without
    // choosing anew.
    ask(this, request, answered, [this](const ReqError&) {
        if (isLineLost()) OnReset(); // it may be done, and of a stack as much again would go
    });
}

void ExtractWindow::showResult(const NetMsg::ExtractItem::Result& reply) {
    // The list is rebuilt first, so that things just taken apart are no longer offered when the
    // result closes.
    OnReset();
    std::vector<CraftMaterial> gained;
    for (const auto& [type, count] : *reply.addedMaterials) gained.push_back({ItemType{type}, count});
    showMaterials(*resultGrid, gained);
    // Without a Modal the gains are not shown, but the list has been reset by then.
    if (Modal* const modal = Modal::instance()) modal->Show(*resultWindow, object(), {}, true);
}

} // namespace game
