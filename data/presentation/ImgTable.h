#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "core/assets/AssetPath.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"
#include "data/items/ItemType.h"

namespace game {

enum class AttributeType : int32_t;

class ImgData : public SyncObjectData<std::string> {
public:
    std::string id;
    TexturePath img;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool isValid() const override { return !id.empty(); }
    void sync(ISynchronizer& s) override;
};

// Where the icon of a price may be, as long as it is not known which one loads.
struct CachedPriceImgData {
    TexturePath img;
    TexturePath imgLower;    // the same in lower case
    bool imgChecked = false; // img has loaded
};

// Images by id: a field's by the field's id, that of an attribute by its name, of a price by "price_" and the
// name of the item type.
class ImgTable : public DataTable<ImgData, std::string> {
public:
    // No path for an id without an image.
    TexturePath getFieldImg(std::string_view id) const;
    TexturePath getAttrImg(AttributeType attr) const;

    // Which icon of a price loads. The first call for a type gives false and where its icon may be. Later
    // ones give true and the icon that loadSuccessPriceImg was told, or null without one. Main thread only.
    std::pair<bool, const CachedPriceImgData*> findPriceImg(ItemType type) const;
    void loadSuccessPriceImg(ItemType type, const TexturePath& path) const;

private:
    mutable std::unordered_map<ItemType, CachedPriceImgData> loadSuccessPriceImgDatas;
};

} // namespace game
