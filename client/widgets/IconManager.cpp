/*
 * Looks up pictures by the row of an item or by the text of an id. setIcon puts one on an image at
 * once, while getIcon only returns its path and leaves the showing to the caller. For items both
 * ask for the picture that fits the race of the session's character.
 */
#include "client/widgets/IconManager.h"

#include "client/app/log/MYLOG.h"
#include "client/net/session/Session.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/generic/EnumUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/presentation/ImgTable.h"

namespace game {

bool IconManager::setIcon(Image* icon, const ItemData* data, bool usePriceIcon) {
    if (!icon || !data) return false;
    const std::string name = toText(data->id);
    // For an item whose id reads X this is the row price_X; where there is none, the usual picture
    // follows.
    const ImgData* const price = usePriceIcon ? Data::LoadedTable<ImgTable>().Get("price_" + name) : nullptr;
    if (price) {
        GUIHelper::setSprite(icon, price->img);
        return true;
    }
    const auto& picture = ItemDescTool::getIcon(*data, Session::raceType());
    if (picture.present()) {
        GUIHelper::setSprite(icon, picture);
    } else {
        MYLOG::Log("IconManager", "no icon: {0}", name);
    }
    return picture.present();
}

template <class Table>
static TexturePath iconOf(const std::string& id) {
    const auto* const row = Data::LoadedTable<Table>().Get(id);
    return row ? row->icon : TexturePath();
}

TexturePath IconManager::getIcon(IconType iconType, const std::string& id) {
    if (iconType == IconType::petType) return iconOf<PetTable>(id);
    if (iconType == IconType::vehicleType) return iconOf<VehicleTable>(id);
    ItemType type = ItemType::None;
    if (iconType != IconType::itemType || !EnumUtil<ItemType>::TryParse(id, false, type)) return {};
    const ItemData* const item = Data::GetItemData(type);
    // Only the first picture of the pair; one that lies over it is left out.
    return item ? ItemDescTool::getIcon(*item, Session::raceType()).get().first : TexturePath();
}

} // namespace game
