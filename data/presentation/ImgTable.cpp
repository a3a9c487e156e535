/*
 * Looks up images by id and remembers for each item type which price icon has loaded. findPriceImg
 * and loadSuccessPriceImg share a mutable cache: the first proposes two paths, the caller reports
 * the one that worked, and later searches return it.
 */
#include "data/presentation/ImgTable.h"

#include "core/text/TextUtil.h"
#include "data/abilities/AttributeType.h"
#include "sync/ISynchronizer.h"

namespace game {

void ImgData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("img", img);
}

TexturePath ImgTable::getFieldImg(std::string_view id) const {
    const ImgData* const row = Get(id);
    return row ? row->img : TexturePath();
}

TexturePath ImgTable::getAttrImg(AttributeType attr) const {
    return getFieldImg(EnumUtil<AttributeType>::ToString(attr));
}

std::pair<bool, const CachedPriceImgData*> ImgTable::findPriceImg(ItemType type) const {
    const auto [entry, added] = loadSuccessPriceImgDatas.try_emplace(type);
    CachedPriceImgData& cached = entry->second;
    // An entry that nobody has confirmed gives null, so the two candidates are handed out at most
    // once per type.
    if (!added) return {true, cached.imgChecked ? &cached : nullptr};
    const std::string name = EnumUtil<ItemType>::ToString(type);
    cached.img = TexturePath("Icon/Point_sprite/" + name + ".png");
    cached.imgLower = TexturePath("Icon/Point_sprite/" + toLower(name) + ".png");
    return {false, &cached};
}

void ImgTable::loadSuccessPriceImg(ItemType type, const TexturePath& path) const {
    // Makes the entry if findPriceImg has not run for this type yet; its first call then already
    // gives true.
    CachedPriceImgData& cached = loadSuccessPriceImgDatas[type];
    cached.img = path;
    cached.imgChecked = true;
}

} // namespace game
