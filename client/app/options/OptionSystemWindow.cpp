/*
 * Ties the controls of the settings page to the options in OptionManager. EnsureInited does this
 * once, when the page is first shown, and hands each control a reference to its option. As the
 * options are static, they outlive the page and its controls.
 */
#include "client/app/options/OptionSystemWindow.h"

#include "client/app/options/OptionManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/ui/toasts/Toast.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OptionSystemWindow, WidgetWindow, refreshRate, shadow, antialiasing, myEffectOnly, grapicQuality,
         bgm, sfx, voice, downloadOption, savingmode, skillVoice, grassvisible, hudvisible, monsterHudVisible,
         petHudVisible, dmgvisible, notification, fixedGamePad, autoStoryProgress, storySpeed,
         optional(cameraShake), optional(hideCompleteRewards), optional(hudStateVisible),
         optional(hidePlayer), optional(autoQuestProgress))

void OptionSystemWindow::Show(bool show) {
    if (show) {
        // Comes first, so that on the first opening the radio has its option before updateSelected
        // is called on it.
        EnsureInited();
        if (autoQuestProgress) autoQuestProgress->updateSelected(); // quests have a switch for it, too
    }
    WidgetWindow::Show(show);
}

void OptionSystemWindow::EnsureInited() {
    // The exchange returns the old value: false the first time, which lets the work go on, and
    // true at each later call.
    if (std::exchange(_inited, true)) return;
    OptionManager::Options& options = OptionManager::options;
    const int32_t download =
        ClientSaveData::AssetDownloadOption.get(); // perhaps chosen before the game began
    // Done before downloadOption->init below, so that the control starts with the choice in force.
    // A negative value leaves the option as it is, while 0 counts as a choice.
    if (download >= 0) options.downloadOption.set(download);

    // Two pairs differ in spelling: grassvisible goes with grassVisible, and hudStateVisible with
    // hudstatevisible.
    const std::pair<OptionRadio*, SystemOption*> radios[] = {
        {refreshRate, &options.refreshRate},
        {shadow, &options.shadow},
        {antialiasing, &options.antialiasing},
        {myEffectOnly, &options.myEffectOnly},
        {grapicQuality, &options.grapicQuality},
        {savingmode, &options.savingmode},
        {skillVoice, &options.skillVoice},
        {grassvisible, &options.grassVisible},
        {hudvisible, &options.hudvisible},
        {monsterHudVisible, &options.monsterHudVisible},
        {petHudVisible, &options.petHudVisible},
        {dmgvisible, &options.dmgvisible},
        {notification, &options.notification},
        {fixedGamePad, &options.fixedGamePad},
        {cameraShake, &options.cameraShake},
        {hideCompleteRewards, &options.hideCompleteRewards},
        {hudStateVisible, &options.hudstatevisible},
        {hidePlayer, &options.hidePlayer},
        {autoQuestProgress, &options.autoQuestProgress},
        {autoStoryProgress, &options.autoStoryProgress},
    };
    for (const auto& [radio, option] : radios) {
        // Radios that the template lacks are null. The empty braces mean that there is no further
        // action.
        if (radio) radio->init(*option, {});
    }
    // Kept out of the table because it does have an action: a notice that the game must be
    // restarted.
    downloadOption->init(options.downloadOption, [] { Toast::ShowMsg(Toast::Key("needrestart")); });
    bgm->init(options.bgm);
    sfx->init(options.sfx);
    voice->init(options.voice);
    storySpeed->init(options.storySpeed);
    // The radio has been bound above in any case; this only decides whether it is seen.
    notification->object()->setActive(!BuildSetting::currentSetting().HideUIsByPC);
}

} // namespace game
