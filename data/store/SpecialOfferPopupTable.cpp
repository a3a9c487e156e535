/*
 * Fills a popup offer from one CSV row and syncs it under named keys. Set takes the cells strictly
 * in column order, so its reads must move together with the columns.
 */
#include "data/store/SpecialOfferPopupTable.h"

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SpecialOfferPopupData::Set(CSVLineReader& reader) {
    specialOfferId = reader.Next();
    if (specialOfferId.empty()) return false;
    specialOfferTitle = reader.ParseString();
    offerType = reader.ParseEnum(SpecialOfferPopupType::None);
    // A row without a usable type is refused, though its id and title have already been stored in
    // the object by then.
    if (offerType == SpecialOfferPopupType::None) return false;
    periodStart = PeriodDateTime::Parse(reader.Next(), false);
    // The flag tells Parse that a date closes the period; a weekly bound ignores it.
    periodEnd = PeriodDateTime::Parse(reader.Next(), true);
    checkLevel = reader.ParseInt();
    returnCheckDay = reader.ParseInt();
    img = reader.ParseTexture();
    storeId = reader.ParseString();
    targetMenu = reader.ParseEnum(StoreMenuCategory::None);
    return true;
}

void SpecialOfferPopupData::sync(ISynchronizer& s) {
    s.sync("specialOfferId", specialOfferId);
    s.sync("specialOfferTitle", specialOfferTitle);
    s.syncenum("offerType", offerType);
    s.sync("periodStart", periodStart);
    s.sync("periodEnd", periodEnd);
    s.sync("checkLevel", checkLevel);
    s.sync("returnCheckDay", returnCheckDay);
    s.sync("img", img);
    s.sync("storeId", storeId);
    s.syncenum("targetMenu", targetMenu);
}

} // namespace game
