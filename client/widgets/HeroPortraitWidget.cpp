/*
 * Puts a picture for a race on the image of its own object and, if there is one, on bg.
 * SetFullWithIconType only chooses the picture; DoSet does the showing and can also be called
 * directly with another one.
 */
#include "client/widgets/HeroPortraitWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(HeroPortraitWidget, Component, optional(bg))

static const TexturePath& pictureOf(const ChrData& row, HeroPortraitWidget::IconType iconType) {
    switch (iconType) {
        case HeroPortraitWidget::IconType::Normal:
            return row.chricon();
        case HeroPortraitWidget::IconType::InGame:
            return row.chriconInGame();
        case HeroPortraitWidget::IconType::Full:
            break;
    }
    return row.chriconFull();
}

void HeroPortraitWidget::SetFullWithIconType(const RaceType& race, IconType iconType) {
    const ChrData* const row = Data::GetChrData(race);
    // The empty path is never shown: DoSet finds no row either and returns first.
    DoSet(race, row ? pictureOf(*row, iconType) : TexturePath(), false);
}

void HeroPortraitWidget::DoSet(const RaceType& race, const TexturePath& picture, bool withPivot) {
    // Kept even if the tables lack the race, so raceType() may then differ from the portrait that
    // is still shown.
    raceType_ = race;
    const ChrData* const row = Data::GetChrData(race);
    if (!row) return;
    GUIHelper::setSprite(object()->get<Image>(), picture);
    if (bg) GUIHelper::setSprite(bg, picture);
    if (withPivot)
        object()->setLocalPosition(
            {static_cast<float>(row->iconpivot().x), static_cast<float>(row->iconpivot().y), 0});
}

} // namespace game
