/*
 * Fills the grid with one item for each unlocked content, marks each as shown in the store and
 * moves the two texts apart to fit the row. Set opens the popup before it fills the grid and
 * adjusts the texts last, because the adjustment counts the items that then hang below the object.
 */
#include "client/widgets/popups/ContentsUnlockPresent.h"

#include <utility>

#include "client/app/log/MYLOG.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/widgets/popups/UnlockPresentItem.h"
#include "core/generic/EnumUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ContentsUnlockPresent, TimedPopUp, rows<UnlockPresentItem>(grid), trans_txt_1, trans_txt_2)

void ContentsUnlockPresent::Set(const std::vector<ContentType>& contentTypes) {
    if (contentTypes.empty()) return;
    SoundPlayer::PlaySfx("contents_unlock");
    std::string names;
    for (const ContentType each : contentTypes) {
        names += toText(each) + ",";
        if (ContentsUnlockStore::Instance) ContentsUnlockStore::Instance->setShown(each);
    }
    MYLOG::Log(names);
    ShowForAWhile();
    grid->SetData<UnlockPresentItem>(
        contentTypes, [](ContentType content, UnlockPresentItem& item) { item.Set(content); }, true);
    TextSpacingAdjustment();
}

void ContentsUnlockPresent::TextSpacingAdjustment() {
    const auto move = [](SceneObject& text, float x) {
        Vector3 place = text.localPosition();
        place.x = x;
        text.setLocalPosition(place);
    };
    // The places are read once, before anything has moved the texts. Later calls start from them
    // and not from the last result, so the shifts do not add up.
    if (!std::exchange(isSavePos_, true)) {
        savePosX_txt1_ = trans_txt_1->localPosition().x;
        savePosX_txt2_ = trans_txt_2->localPosition().x;
    }
    const auto items = static_cast<float>(object()->allInTree<UnlockPresentItem>().size());
    // Half the width of the row: 3 items in cells 100 wide give 150, by which each text moves
    // outwards.
    const float half = grid->cellSize.x * items * 0.5f;
    move(*trans_txt_1, savePosX_txt1_ - half);
    move(*trans_txt_2, savePosX_txt2_ + half);
}

} // namespace game
