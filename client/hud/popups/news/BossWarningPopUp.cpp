/*
 * Warns of a boss by its name and a sound that ends with the popup at the latest. Show keeps the
 * handle of the sound, and DoClose stops it through that handle.
 */
#include "client/hud/popups/news/BossWarningPopUp.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BossWarningPopUp, TimedPopUp, optional(fmt))

void BossWarningPopUp::Show(const RaceType& bossType) {
    // While a handle is held, another Show does not start a second sound over the first.
    if (!sfxHandle_) sfxHandle_ = SoundPlayer::PlaySfx("boss_warning");
    GUIHelper::setFormat(fmt, MonsterDescTool::BuildName(bossType));
    ShowForAWhile();
}
void BossWarningPopUp::DoClose() {
    SfxHandle::StopSafe(sfxHandle_);
    TimedPopUp::DoClose();
}

} // namespace game
