#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/skills/pets/CompanionWindow.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

class ItemFilterTab;

// Sells pets or vehicles. While it is open, a tap in the window's list puts one in, and a tap here takes it
// out. Row is PetSchema or VehicleSchema.
template <class Row>
class CompanionSellWidget : public CompanionSale<Row> {
public:
    using Companion = std::shared_ptr<Row>;
    using List = typename CompanionSale<Row>::List;

    Ref<Button> Btn_Clear, Btn_Sell;
    Ref<Label> tmp_price_gold, tmp_price_topaz;
    Ref<Label> tmp_sellcount; // may be absent
    Ref<SmartGrid> grid;
    Ref<ItemFilterTab> filterTab; // puts in all that a filter takes; may be absent

    const List& selecteds() const { return selecteds_; }
    // Says why not, if so asked. The one that the hero has with him stays, and a pet that is out searching.
    void Add(const Companion& companion, bool showMsg);
    void OnClear();
    void onClickAutoSell();
    // Sells them once the player has confirmed what is precious.
    void OnSell();

    bool IsSelected(const IRebuyable& entry) const override; // also locked ones
    void AddSelected(const std::shared_ptr<IRebuyable>& entry) override;
    void releaseUnfit() override;

    void Show(bool show) override; // it begins empty
    void DoInvalidate() override;
    void onCreate() override;

private:
    void RemoveSelected(const Companion& companion);
    void onChanged();
    void DoSell();
    void sellNextBatch();
    void endSale();

    List selecteds_;
    List toSell_, sold_; // of the sale that is under way: what the player has agreed to
};

class PetSellWidget : public CompanionSellWidget<PetSchema> {
public:
    COMPONENT
};
class VehicleSellWidget : public CompanionSellWidget<VehicleSchema> {
public:
    COMPONENT
};

} // namespace game
