/*
 * Collects pets or vehicles and sells them in batches, one request after another. selecteds_ is
 * what the panel shows and prices. OnSell has precious ones confirmed, and DoSell then copies the
 * list to toSell_, so that later taps don't alter what the sale works through. Each successful
 * answer takes its batch out of selecteds_, adds it to sold_ and goes on to the next. endSale
 * reports the sold ones once, whether the queue ran out or a request was refused.
 */
#include "client/skills/pets/PetSellWidget.h"

#include <algorithm>

#include "client/inventory/filter/ItemFilterTab.h"
#include "client/inventory/selling/SellHelper.h"
#include "client/skills/pets/Companions.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"

namespace game {

AUTHORED(PetSellWidget, WidgetWindow, Btn_Clear, Btn_Sell, tmp_price_gold, tmp_price_topaz,
         optional(tmp_sellcount), rows<PetBtn>(grid), optional(filterTab))
AUTHORED(VehicleSellWidget, WidgetWindow, Btn_Clear, Btn_Sell, tmp_price_gold, tmp_price_topaz,
         optional(tmp_sellcount), rows<VehicleBtn>(grid), optional(filterTab))

static int32_t batchSize() {
    // At least one, even if the table says 0: an empty batch would never shorten toSell_, and
    // sellNextBatch would go on asking without end.
    return std::max(1, Data::LoadedTable<GameParameters>().MaxSellItemCount);
}

template <class Row>
void CompanionSellWidget<Row>::onCreate() {
    onClick(Btn_Clear, [this] { OnClear(); });
    onClick(Btn_Sell, [this] { OnSell(); });
    if (filterTab) filterTab->containAction = [this] { onClickAutoSell(); };
}

template <class Row>
void CompanionSellWidget<Row>::Show(bool show) {
    // Emptying toSell_ as well keeps a sale that is under way from going on to further batches
    // after the panel is shown or hidden.
    selecteds_.clear();
    toSell_.clear();
    WidgetWindow::Show(show);
    WindowManager::Invalidate();
}

// --- What is sold ---

// The toast for one that has to stay, null for all others.
static const char* reasonToKeep(const PetSchema& pet) {
    if (pet.isSearching()) return "sellpet.searching";
    return pet.Id == Companions<PetSchema>::usedId() ? "sellpet.cantsellselected" : nullptr;
}
static const char* reasonToKeep(const VehicleSchema& vehicle) {
    return vehicle.Id == Companions<VehicleSchema>::usedId() ? "vehicle.cantsellselected" : nullptr;
}

template <class Row>
bool CompanionSellWidget<Row>::IsSelected(const IRebuyable& entry) const {
    return entry.GetFlag(PetVehicleFlag::Locked) ||
           std::ranges::any_of(selecteds_, [&](const Companion& each) { return each.get() == &entry; });
}

template <class Row>
void CompanionSellWidget<Row>::Add(const Companion& companion, bool showMsg) {
    // Passes over locked ones too, since IsSelected is true for them though they aren't in
    // selecteds_. They get no toast, even with showMsg.
    if (IsSelected(*companion)) return;
    const char* const reason = reasonToKeep(*companion);
    if (!reason) return selecteds_.push_back(companion);
    if (showMsg) Toast::ShowMsg(Toast::Key(reason));
}

template <class Row>
void CompanionSellWidget<Row>::AddSelected(const std::shared_ptr<IRebuyable>& entry) {
    const auto companion = std::dynamic_pointer_cast<Row>(entry);
    if (!companion) return;
    Add(companion, true);
    onChanged();
}
template <class Row>
void CompanionSellWidget<Row>::releaseUnfit() {
    // Owned ones are matched by pointer, not by Id. The locks and reasons are asked again because
    // they may have changed since the companion was put in.
    std::erase_if(selecteds_, [](const Companion& each) {
        return std::ranges::count(Companions<Row>::owned(), each) == 0 ||
               each->GetFlag(PetVehicleFlag::Locked) || reasonToKeep(*each);
    });
    this->Invalidate();
}
template <class Row>
void CompanionSellWidget<Row>::onClickAutoSell() {
    // A filter can bring many at once, so those that have to stay are skipped without a toast for
    // each.
    for (const Companion& each : filterTab->GetItemList(this->sortedList)) Add(each, false);
    onChanged();
}
template <class Row>
void CompanionSellWidget<Row>::RemoveSelected(const Companion& companion) {
    std::erase(selecteds_, companion);
    onChanged();
}
template <class Row>
void CompanionSellWidget<Row>::OnClear() {
    selecteds_.clear();
    onChanged();
}
template <class Row>
void CompanionSellWidget<Row>::onChanged() {
    this->Invalidate();
    WindowManager::Invalidate(); // the list around it has one less, or more
}

template <class Row>
void CompanionSellWidget<Row>::DoInvalidate() {
    using Tile = typename Companions<Row>::Tile;
    grid->SetData<Tile>(selecteds_, [this](const Companion&, Tile& tile) {
        tile.callback = [this](const Companion& tapped) { RemoveSelected(tapped); };
    });
    // The two currencies are summed apart: two for 100 gold and one for 5 topaz give 200 and 5. An
    // entry without data, or with another currency, adds to neither sum but stays in the list.
    int64_t gold = 0, topaz = 0;
    for (const Companion& each : selecteds_) {
        const auto* const data = each->data();
        if (!data) continue;
        if (data->sellPriceType == RewardType::Gold) {
            gold += data->sellPrice;
        } else if (data->sellPriceType == RewardType::Topaz) {
            topaz += data->sellPrice;
        } else {
            Logger::Error(
                format("UnSupport {0}SellType", std::is_same_v<Row, PetSchema> ? "Pet" : "vehicle"));
        }
    }
    GUIHelper::setLong(tmp_price_gold, gold, true);
    GUIHelper::setLong(tmp_price_topaz, topaz, true);
    for (Button* const each : {Btn_Clear.get(), Btn_Sell.get()}) {
        GUIHelper::SetInteractable(each, !selecteds_.empty());
    }
    // The second number is the size of one request and no limit to the choice. With 25 chosen and
    // batches of 10 it reads ( 25/10 ).
    GUIHelper::setText(tmp_sellcount, format("( {0}/{1} )", selecteds_.size(), batchSize()));
}

// --- The sale ---

template <class Row>
void CompanionSellWidget<Row>::OnSell() {
    if (selecteds_.empty()) return;
    SellHelper::Checker great{format("sellspecial{0}.rs", Companions<Row>::name)};
    for (const Companion& each : selecteds_) great.SetFound(gradeOf(*each) >= GradeType::RS);
    // The player may confirm after the panel is gone, so the callback holds a Ref and tests it
    // before it sells.
    const auto sell = [self = Ref(this)] {
        if (self) self->DoSell();
    };
    SellHelper::CheckSellingSpecialItem(sell, "confirm.sellspecial", {great});
}

template <class Row>
void CompanionSellWidget<Row>::DoSell() {
    toSell_ = selecteds_;
    sold_.clear();
    sellNextBatch();
}

static List<uint64_t>& idsIn(NetMsg::SellPet& request) {
    return request.petIds;
}
static List<uint64_t>& idsIn(NetMsg::SellVehicle& request) {
    return request.vehicleId;
}

// Sells as many as one request may name, and then the next ones while the panel is open. What is sold leaves
// the list, also when a later request is refused.
template <class Row>
void CompanionSellWidget<Row>::sellNextBatch() {
    using Request = typename Companions<Row>::SellRequest;
    if (toSell_.empty()) return endSale();
    // With 25 to sell and batches of 10 the requests name 10, 10 and 5. The batch has to be copied
    // before the erase, which makes its range invalid.
    const auto end = toSell_.begin() + std::min<std::ptrdiff_t>(batchSize(), std::ssize(toSell_));
    const List batch(toSell_.begin(), end);
    toSell_.erase(toSell_.begin(), end);
    Request request;
    for (const Companion& each : batch) idsIn(request).edit().push_back(each->Id);
    // Matches the batch one by one instead of cutting off the front of selecteds_, as the player
    // may have changed the choice while the request was out.
    const auto answered = [this, batch](const typename Request::Result&) {
        std::erase_if(selecteds_, [&](const Companion& each) { return std::ranges::count(batch, each) > 0; });
        sold_.insert(sold_.end(), batch.begin(), batch.end());
        sellNextBatch();
    };
    ask(this, request, answered, [this](const ReqError&) { endSale(); });
}

// The exchange empties sold_ before Close and the callback run, so neither can change the list
// that is reported. What a refusal has left in selecteds_ keeps the panel open. If the very first
// request is refused, nothing was sold and the callback isn't called.
template <class Row>
void CompanionSellWidget<Row>::endSale() {
    onChanged();
    const List sold = std::exchange(sold_, {});
    if (selecteds_.empty()) this->Close();
    if (!sold.empty() && this->onSoldCallback) this->onSoldCallback(sold);
}

// The members are defined in this source file and not in the header, so both rows have to be
// instantiated here for others to link with them.
template class CompanionSellWidget<PetSchema>;
template class CompanionSellWidget<VehicleSchema>;

} // namespace game
