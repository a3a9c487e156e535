/*
 * Fills one image with a player's photo or, failing that, with the portrait of his race. Set first
 * moves the subscription at AvatarManager to the card's player, then asks SetPhoto, and draws the
 * portrait when that has nothing to show at once. SetRaceType and SetTex end the subscription, so
 * that no later card replaces their picture.
 */
#include "client/widgets/avatars/PhotoWidget.h"

#include <utility>

#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "engine/templates/Authored.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(PhotoWidget, WidgetBase, img)

void PhotoWidget::follow(uint64_t next) {
    // Leaves the old player before teamId changes, since unsubscribe needs his id. A repeated
    // follow(0) does nothing, so onDisable and onDestroy may both call it.
    if (teamId != 0) AvatarManager::unsubscribe(teamId, this);
    teamId = next;
    if (teamId != 0) AvatarManager::subscribe(teamId, this);
}

void PhotoWidget::forgetPhoto() {
    photoUid = 0;
    if (TextureUpDownLoader::Instance) TextureUpDownLoader::Instance->Forget(img);
}

// The class that the player has in the present battle, if he is there, else that of his card.
static RaceType raceOf(const AvatarGuildSchema& card) {
    const WorldProxy* const world = WorldProxy::instance();
    const Combatant* const there = world ? world->findCombatant(card.teamId) : nullptr;
    return there ? there->monster()->getInfo()->raceType : card.raceType;
}

void PhotoWidget::Set(const AvatarGuildSchema* card) {
    follow(card ? card->teamId : 0);
    if (card && !SetPhoto(*card)) MonsterDescTool::SetPortraitIcon(img, raceOf(*card));
}

bool PhotoWidget::SetPhoto(const AvatarGuildSchema& card) {
    if (card.photoUid == 0 || !TextureUpDownLoader::Instance) {
        forgetPhoto();
        return false;
    }
    // The same photo of the same player is shown or on its way already: true keeps Set from
    // drawing the portrait over it.
    if (card.photoUid == photoUid && card.teamId == owner_) return true;
    photoUid = card.photoUid;
    owner_ = card.teamId;
    // It runs only while this still waits for that photo.
    const auto loaded = [this, race = raceOf(card)](bool isShown) {
        if (!isShown) MonsterDescTool::SetPortraitIcon(img, race);
    };
    return TextureUpDownLoader::Instance->LoadUserLicense(img, card.teamId, photoUid, loaded);
}

void PhotoWidget::SetRaceType(const RaceType& race) {
    follow(0);
    forgetPhoto();
    MonsterDescTool::SetPortraitIcon(img, race);
}

void PhotoWidget::SetTex(Texture* picture) {
    follow(0);
    if (!picture) return;
    // A load still under way could otherwise put its photo over this picture.
    forgetPhoto();
    GUIHelper::setTexture(img, picture);
}

Picture PhotoWidget::scaleTexture(const Picture& picture) {
    return EngineHelper::ScaleTexture(picture, photoSize, photoSize);
}

} // namespace game
