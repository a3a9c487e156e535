#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "core/assets/AssetPath.h"

namespace game {

class Authored;

// The pictures of real currencies.
class PriceSettingData : public DataAssetBase<PriceSettingData> {
public:
    struct PriceSetting {
        std::string currency; // its code, "KRW"
        TexturePath imgPath;
        void authored(Authored& fields);
    };

    TexturePath defaultImg{"Shop/currency_etc.png"};
    std::vector<PriceSetting> priceSettings;

    // The picture for a currency's code in any letter case. Of several settings the last one counts.
    const TexturePath& getPriceImg(std::string_view currencyCode) const;

    void authored(Authored& fields);
};

} // namespace game
