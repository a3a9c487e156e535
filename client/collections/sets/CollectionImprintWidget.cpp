/*
 * Lets the player choose what to give for one place of a collection and sends it to the server.
 * Set fixes the place and connects the list to the matching kind of thing; the list gets its
 * content and limits from RefreshItems, GetCheckers and CountToAdd. The selection in
 * itemSelectGrid is the only record of what is chosen: slider and pad change it there too, and
 * DoInvalidate reads it back to update counts, price and button. OnConfirm turns it into units for
 * DoImprint, and success plays an effect and closes the panel.
 */
#include "client/collections/sets/CollectionImprintWidget.h"

#include <algorithm>

#include "client/collections/CollectionDescTool.h"
#include "client/collections/sets/CollectionMaterialWidget.h"
#include "client/net/LostLine.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "messages/achievements/Collections.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/bag/ItemOrder.h"

namespace game {

AUTHORED(CollectionImprintWidget, WidgetBase, icon, tmp_count, tmp_price, tmp_name, Btn_Confirm,
         itemSelectGrid, imprintSlider, fxImprint, optional(numPad), optional(tmp_amount))

void CollectionImprintWidget::onCreate() {
    EngineHelper::setActive(fxImprint, false);
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    object()->add<EnterKey>()->buttons = {Btn_Confirm};
    imprintSlider->onValueChanged = [this](int64_t val) {
        // UpdateValue writes the chosen count back to the slider; a report of that same value
        // stops here instead of starting another round.
        if (data_ && val != GetImprintingCount()) OnValChanged(val);
    };
}

// --- The place ---

const CollectionMaterial& CollectionImprintWidget::mat() const {
    // Needs a place accepted by Set, which refuses an index without a material; there is no check
    // here.
    return *data_->getMaterial(matIdx_);
}
int32_t CollectionImprintWidget::missing() const {
    // A place for 5 with 2 given still takes 3.
    return mat().count - mine().getCollectionImprinted(*data_, matIdx_);
}

bool CollectionImprintWidget::RequiresMultiple() const {
    return mat().count > 1;
}
bool CollectionImprintWidget::IsUsingNumPad() const {
    // Typing a number needs the pad, an item that stacks and a place for more than one; pets and
    // vehicles leave type null and so use the list.
    const ItemData* const type =
        data_->sourceType() == CollectionSourceType::Item ? mat().getItemData() : nullptr;
    return numPad && type && type->isStackable() && RequiresMultiple();
}

void CollectionImprintWidget::Set(const CollectionData& data, int32_t matIdx) {
    if (!data.getMaterial(matIdx)) return;
    // The place is stored before anything else, since mat, missing and IsUsingNumPad read it. A
    // refused index leaves the former place as it was.
    data_ = &data;
    matIdx_ = matIdx;
    CollectionDescTool::SetIconTex(data, mat(), *icon);
    GUIHelper::setText(tmp_name, CollectionDescTool::buildMaterialName(data, mat()));
    switch (data.sourceType()) {
        case CollectionSourceType::Pet:
            itemSelectGrid->Init<PetSchema>(this);
            break;
        case CollectionSourceType::Vehicle:
            itemSelectGrid->Init<VehicleSchema>(this);
            break;
        default:
            itemSelectGrid->Init<ItemSchema, MaterialSchema>(this);
    }
    const bool types = IsUsingNumPad();
    imprintSlider->step = 1;
    imprintSlider->setRange(0, missing());
    imprintSlider->setValue(0);
    // Either slider and pad or the list is shown, not both; the list still holds the selection
    // while it is hidden.
    EngineHelper::setActive(imprintSlider, types);
    itemSelectGrid->Show(!types);
    EngineHelper::setActive(numPad, types);
    if (types) numPad->Show([this](int64_t val) { OnValChanged(val); }, {}, 0, missing());
}

// --- What he can choose ---

void CollectionImprintWidget::RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) {
    items = mine().inventory.FindAllItems(
        [this](const ItemSchema& item) { return mat().CheckItem(item, *data_); }, false);
    sortByRating(items, mine().level(), true);
}
void CollectionImprintWidget::RefreshItems(std::vector<std::shared_ptr<MaterialSchema>>& items) {
    const auto stack = mine().inventory.findMaterial(static_cast<int32_t>(mat().getItemType()));
    if (stack) items.push_back(stack);
}
void CollectionImprintWidget::RefreshItems(std::vector<std::shared_ptr<PetSchema>>& items) {
    for (const auto& pet : mine().petList) {
        if (mat().CheckPet(*pet, mine())) items.push_back(pet);
    }
}
void CollectionImprintWidget::RefreshItems(std::vector<std::shared_ptr<VehicleSchema>>& items) {
    for (const auto& each : mine().vehicleList) {
        if (mat().CheckVehicle(*each, mine())) items.push_back(each);
    }
}

ButtonHandler::Checkers CollectionImprintWidget::GetCheckers(const MaterialSchema& stack) {
    const ItemData* const type = Data::GetItemData(stack.type());
    // A stack of unknown type is refused like one flagged NoImprint.
    const bool mayBeGiven = type && !type->GetFlag(ItemFlag::NoImprint);
    return {std::make_shared<ButtonHandler::Checker>(need(mayBeGiven, "invalid_itemflag_noimprint"))};
}

// The server takes none that is on a search.
ButtonHandler::Checkers CollectionImprintWidget::GetCheckers(const PetSchema& pet) {
    return {std::make_shared<ButtonHandler::Checker>(need(!pet.isSearching(), "equippet.searching"))};
}

// Each tap adds one. For many there is the pad.
int32_t CollectionImprintWidget::CountToAdd(const MaterialSchema&, int32_t left) {
    // With 7 left a tap adds 1, with 0 left nothing.
    return std::min(left, 1);
}

// --- What he has chosen ---

int32_t CollectionImprintWidget::GetImprintingCount() const {
    const auto chosen = itemSelectGrid->GetSelectedIdsAndMats();
    // Things count one each and stacks by their amount: 2 things and a stack of 5 make 7.
    auto count = static_cast<int32_t>(chosen.things.size());
    for (const auto& stack : chosen.materials) count += stack->num;
    return count;
}

void CollectionImprintWidget::OnValChanged(int64_t val) {
    // With 8 missing, 5 owned and 12 typed, 5 are selected, and DoInvalidate then sets slider and
    // pad back to 5.
    const int64_t most = std::min(missing(), CollectionMaterialWidget::CalcHaveCount(*data_, mat()));
    itemSelectGrid->SetSelectedCount(static_cast<int32_t>(std::clamp<int64_t>(val, 0, most)));
    DoInvalidate();
}

void CollectionImprintWidget::UpdateValue(int32_t chosen) {
    imprintSlider->setValue(chosen);
    if (numPad) numPad->SetValue(chosen);
    GUIHelper::setRate(tmp_amount, chosen, missing());
    EngineHelper::setActive(tmp_amount, IsUsingNumPad());
}

void CollectionImprintWidget::DoInvalidate() {
    if (!data_ || !Session::getTeamInfo()) return;
    // The list is brought up to date first, since the count below comes from it.
    itemSelectGrid->InvalidateAndRelease();
    const int32_t chosen = GetImprintingCount();
    // The product is taken in 64 bits: 3,000 at 1,000,000 each is 3,000,000,000, too much for 32.
    const int64_t price = int64_t{chosen} * mat().imprintCost;
    GUIHelper::setRate(tmp_count, CollectionMaterialWidget::CalcHaveCount(*data_, mat()), mat().count);
    GUIHelper::setInt(tmp_price, price, true);
    UpdateValue(chosen);
    GUIHelper::SetInteractable(Btn_Confirm, needGold(price), need(chosen > 0, "collection.imprint"));
}

// --- Giving it ---

void CollectionImprintWidget::OnConfirm() {
    const auto chosen = itemSelectGrid->GetSelectedIdsAndMats();
    CollectionStock::Units units;
    for (const auto& each : chosen.things) units.ids.push_back(each->Id);
    // RefreshItems offers at most one stack of material, so the first is the whole amount. Without
    // a stack matNum keeps its default.
    if (!chosen.materials.empty()) units.matNum = chosen.materials.front()->num;
    DoImprint(this, *data_, matIdx_, units, [this](bool success) {
        if (!success && isLineLost()) Close(); // they may be given, and as many more would be
        return success ? GlobalRoutine::Get(this, imprinting()) : GlobalRoutine();
    });
}

void CollectionImprintWidget::DoImprint(Component* who, const CollectionData& data, int32_t matIdx,
                                        const CollectionStock::Units& units,
                                        CollectionDetailWidget::OnCompleted onCompleted) {
    NetMsg::CollectionImprint request;
    request.collectionId = data.id;
    request.matIdx = matIdx;
    request.itemIds = units.ids;
    request.matNum = units.matNum;
    ask(
        who, request, [onCompleted](const NetMsg::CollectionImprint::Result&) { return onCompleted(true); },
        [onCompleted](const ReqError&) { onCompleted(false); });
}

// Only shows what has already happened, so it does no harm when the window closes meanwhile.
Routine CollectionImprintWidget::imprinting() {
    EngineHelper::setActive(fxImprint, true);
    itemSelectGrid->SetStartImprinting(1.3f);
    co_await seconds(1.5f);
    Toast::ShowMsg(Toast::Key("collection.imprintsuccess"));
    Close();
}

// --- Open and closed ---

void CollectionImprintWidget::Show(bool show) {
    // Switched off on opening as well as closing, so the effect of an earlier giving does not show
    // again.
    EngineHelper::setActive(fxImprint, false);
    WidgetBase::Show(show);
}
bool CollectionImprintWidget::Close() {
    itemSelectGrid->Close();
    return WidgetBase::Close();
}

} // namespace game
