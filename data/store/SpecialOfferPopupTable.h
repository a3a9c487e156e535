#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/store/PeriodDateTime.h"
#include "data/store/StoreMenuCategory.h"

namespace game {

// An offer that pops up on an occasion.
class SpecialOfferPopupData : public CSVTableData, public IData<std::string> {
public:
    GAME_NESTED_ENUM(SpecialOfferPopupType, None, Period, Level, FirstConnect, Return, OpenStore, TimeSale)

    std::string specialOfferId;
    Text specialOfferTitle;
    SpecialOfferPopupType offerType = SpecialOfferPopupType::None;
    Maybe<PeriodDateTime> periodStart;
    Maybe<PeriodDateTime> periodEnd;
    int32_t checkLevel = 0;     // of Level: from this one on
    int32_t returnCheckDay = 0; // of Return: after so many days of absence
    TexturePath img;
    Text storeId;                                           // the row of StoreTable that is offered
    StoreMenuCategory targetMenu = StoreMenuCategory::None; // where the player finds it

    std::string GetId() const override { return specialOfferId; }
    void SetId(std::string value) override { specialOfferId = std::move(value); }
    bool Set(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class SpecialOfferPopupTable : public DataTable<SpecialOfferPopupData, std::string> {
public:
    auto GetList() const { return GetAll(); }
};

} // namespace game
