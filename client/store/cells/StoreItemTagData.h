#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "core/assets/AssetPath.h"

namespace game {

class Authored;

// The tags that entries of the store wear: new, hot, limited.
class StoreItemTagData : public DataAssetBase<StoreItemTagData> {
public:
    struct StoreItemTagDataUnit {
        std::string id; // of the entry
        TexturePath texturePath;
        void authored(Authored& fields);
    };

    std::vector<StoreItemTagDataUnit> storeItemTagDataUnitList;

    const TexturePath* GetTagImage(std::string_view id) const; // null for none

    void authored(Authored& fields);
};

} // namespace game
