/*
 * Turns field guide ids, types, thumbnails and rewards into the texts and sprites that the UI
 * shows, looking everything up by argument and keeping no state.
 */
#include "client/collections/FieldGuideDescTool.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrData.h"
#include "data/collections/FieldGuideTable.h"

namespace game {

std::string FieldGuideDescTool::BuildName(int32_t id) {
    return textOf("fieldguidenames", id);
}
std::string FieldGuideDescTool::BuildTypeName(FieldGuideType type) {
    return textOf("fieldguidetypes", type);
}

Maybe<std::pair<TexturePath, TexturePath>> FieldGuideDescTool::getIconTex(FieldGuideType type,
                                                                          const FieldGuideThumbnail& thumb) {
    // thumb holds an item for an acquisition and a monster for a hunt, so the type decides which
    // of its fields is read. Other types leave row null and give an empty result, as does a hunt
    // whose race has no row.
    if (type == FieldGuideType::Acquisition) return ItemDescTool::getIcon(Data::GetItemData(thumb.itemType));
    const ChrData* const row =
        type == FieldGuideType::Hunt ? Data::GetChrData(RaceType::create(thumb.tid)) : nullptr;
    if (!row) return {};
    // A monster fills just the first texture of the pair; the second stays a default one.
    return std::pair(row->chricon(), TexturePath());
}

void FieldGuideDescTool::applyRewardInfo(Image* image, const FieldGuideReward* reward) {
    if (!image || !reward) return;
    if (reward->isPointType) {
        GUIHelper::setSprite(image, ItemIconWidget::GetPointIconByRewardType(reward->GetPointType(), false));
    } else {
        GUIHelper::setSprite(image, ItemDescTool::getIcon(Data::GetItemData(reward->GetItemType())));
    }
}

} // namespace game
