/*
 * Finds a currency's picture by comparing lowercase codes, with defaultImg if none matches. The
 * result refers to a field of this object, so it lives no longer than that.
 */
#include "client/widgets/labels/PriceSettingData.h"

#include "core/text/TextUtil.h"

namespace game {

AUTHORED_RECORD(PriceSettingData::PriceSetting, currency, imgPath)
AUTHORED_RECORD(PriceSettingData, defaultImg, priceSettings)

const TexturePath& PriceSettingData::getPriceImg(std::string_view currencyCode) const {
    const std::string code = toLower(currencyCode);
    for (auto each = priceSettings.rbegin(); each != priceSettings.rend(); ++each) {
        if (toLower(each->currency) == code) return each->imgPath;
    }
    return defaultImg;
}

} // namespace game
