/*
 * Holds the one set of options and says what putting them into effect means: the appliers pass a
 * number on to a global setting or to a module. DoInit calls applyAll, which goes through
 * options.all once at the start.
 */
#include "client/app/options/OptionManager.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/platform/AppProgram.h"
#include "client/platform/BatterySaver.h"
#include "client/platform/services/NotificationSystem.h"
#include "client/ui/drag/SingleJoystick.h"
#include "data/field/FieldData.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Quality.h"

namespace game {

OptionManager::Options OptionManager::options;

Routine OptionManager::DoInit(TaskToken) {
    applyAll();
    co_return;
}

void OptionManager::applyAll() {
    for (SystemOption* const option : options.all) option->Apply();
}

bool OptionManager::IsHidePlayer(const FieldData* field) {
    // Any value but 0 ends it here, and nobody is hidden.
    if (options.hidePlayer.get() != 0) return false;
    if (!field) return true;
    // One sign of a fight is enough to show the others. With the option at 0, a CastleBattle field
    // gives false even if it is neither a PK area nor PvP.
    return !field->isPKArea() && !field->isPvP() && field->type != BattleType::ShowDown_Single &&
           field->type != BattleType::CastleBattle && field->type != BattleType::GlobalMoba;
}

// --- What options do ---

void OptionManager::Options::applyRefreshRate(int32_t value) {
    Screen::frameRate = value != 0 ? 60 : 30;
}
void OptionManager::Options::applyShadow(int32_t value) {
    Quality::shadows = value != 0;
}
void OptionManager::Options::applyAntialiasing(int32_t value) {
    Quality::antialiasing = value;
}
void OptionManager::Options::applyGrapicQuality(int32_t value) {
    // 0, 1 and 2 give 200, 300 and 400. Values outside go to the nearest end: -1 gives 200 and 5
    // gives 400.
    Quality::shaderLevel = 200 + 100 * std::clamp(value, 0, 2);
}

// Turns percent into a factor: 50 gives 0.5. Nothing is clamped here.
static float volumeOf(int32_t value) {
    return static_cast<float>(value) * 0.01f;
}
void OptionManager::Options::applyBgm(int32_t value) {
    // Without a SoundPlayer the call does nothing and keeps nothing for later; the two below work
    // the same way.
    if (SoundPlayer::Instance) SoundPlayer::Instance->setDefaultMusicVolume(volumeOf(value));
}
void OptionManager::Options::applySfx(int32_t value) {
    if (SoundPlayer::Instance) SoundPlayer::Instance->setDefaultFxVolume(volumeOf(value));
}
void OptionManager::Options::applyVoice(int32_t value) {
    if (SoundPlayer::Instance) SoundPlayer::Instance->setDefaultVoiceVolume(volumeOf(value));
}

void OptionManager::Options::chooseDownload(int32_t value) {
    // EnsureInited of OptionSystemWindow reads this value back into the option.
    ClientSaveData::AssetDownloadOption.set(value);
}

void OptionManager::Options::applyVibration(int32_t value) {
    // Here and in the next two only 1 is on, while refresh rate and shadow take any value but 0 as
    // on.
    AppProgram::EnabledVibrate = value == 1;
}
void OptionManager::Options::applyNotification(int32_t value) {
    NotificationSystem::optionControl(value == 1);
}
void OptionManager::Options::applyFixedGamePad(int32_t value) {
    SingleJoystick::joystickStaysInFixedPosition = value == 1;
    // The flag is shared by all sticks, so it is changed before those already in the scenes are
    // reset.
    for (SingleJoystick* const stick : Scenes::all<SingleJoystick>()) stick->reset();
}
void OptionManager::Options::applySavingmode(int32_t value) {
    if (BatterySaver::Instance) BatterySaver::Instance->setOptionEnabled(value);
}

} // namespace game
