/*
 * Counts down the time without input on a field and, when it runs out, puts a dark window in place
 * of the game at a low frame rate. onFrame drives it: outside save mode it runs the countdown,
 * inside it hands the pointer to followTouch and dims the window through darken. EnterSaveMode and
 * setSaveLeave are the two ways across, and both keep saveMode_, the cameras and the frame rate in
 * step. Whoever draws apart from the cameras follows fieldWanted.
 */
#include "client/platform/BatterySaver.h"

#include <algorithm>

#include "client/app/loading/SceneType.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "engine/ui/Canvas.h"

namespace game {

constinit Event<bool> BatterySaver::fieldWanted;

void BatterySaver::hideWithGame(Component& owner) {
    const auto show = [&owner](bool draws) { owner.object()->need<Canvas>().setEnabled(draws); };
    // The event tells only of changes, so the present state is set by hand first: a part made
    // during save mode starts hidden.
    show(!Instance || !Instance->saveMode());
    owner.listen(fieldWanted, show);
}

Routine BatterySaver::DoInit(TaskToken) {
    listen(Application::paused, [this](bool paused) {
        if (!paused) resetBatterSaver();
    });
    co_return;
}

void BatterySaver::OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) {
    isInField_ = nextFieldData != nullptr;
    // From one battle straight to the next the save mode goes on, and so does the countdown.
    if (nextSceneType != SceneType::Battle) resetBatterSaver();
}

// --- In and out ---

void BatterySaver::setOptionEnabled(int32_t option) {
    optionEnable_ = option;
    setSaveLeave();
}
void BatterySaver::resetBatterSaver() {
    setSaveLeave();
    touchedRemainTime_ = idleTime;
}

void BatterySaver::EnterSaveMode() {
    // Set before the window is asked for: if there is none, the next try comes 300 seconds later
    // and not in the next frame.
    touchedRemainTime_ = idleTime;
    BatterySaveModeOnUI* const ui = controlUI_.Get(true);
    if (!ui) return;
    saveMode_ = true;
    inputMode_ = false;
    Screen::frameRate = 15;
    ui->setStarRate(0);
    brighten(*ui);
    enableCameras(false);
}

void BatterySaver::setSaveLeave() {
    if (!saveMode_) return;
    // Cleared before the cameras come on, so that a listener of fieldWanted that asks saveMode()
    // is told the new state.
    saveMode_ = false;
    enableCameras(true);
    SoundPlayer::PlaySfx("awake");
    OptionManager::options.refreshRate.Apply();
    controlUI_.Release();
    touchedRemainTime_ = idleTime;
}

void BatterySaver::enableCameras(bool enable) {
    fieldWanted(enable);
    if (IMainUI::instance) IMainUI::instance->enableUICamera(enable);
}

// --- A frame ---

// A touch, a text, or keys and mouse of those who play with them.
static bool isPlayerThere() {
    if (!Input::text().empty() || Input::wheel() != 0 || !Input::pointerMove().Equals({})) return true;
    for (int key = 0; key < static_cast<int>(Key::count); ++key) {
        if (Input::isHeld(static_cast<Key>(key))) return true;
    }
    return false;
}

// Whether a key was pressed, which ends the saving mode. The key does nothing else, since the player does not
// see what.
static bool isWokenByKey() {
    bool isWoken = false;
    // Stops short of Key::pointer, since a touch has to go through the slider. It does not end at
    // the first key found, as each one pressed in this frame must be used up.
    for (int key = 0; key < static_cast<int>(Key::pointer); ++key) {
        if (!Input::wentDown(static_cast<Key>(key))) continue;
        Input::use(static_cast<Key>(key));
        isWoken = true;
    }
    return isWoken;
}

void BatterySaver::onFrame() {
    if (saveMode_ && isWokenByKey()) setSaveLeave();
    if (BatterySaveModeOnUI* const ui = saveMode_ ? controlUI_.Get(false) : nullptr) {
        followTouch(*ui);
        // followTouch may have left the save mode and released the window, so the mode is asked
        // again before ui is touched.
        if (saveMode_ && !inputMode_) darken(*ui);
        return;
    }
    if (optionEnable_ == 0 || !isInField_) return;
    if (isPlayerThere()) {
        touchedRemainTime_ = idleTime;
    } else if ((touchedRemainTime_ -= FrameLoop::deltaTime()) < 0) {
        EnterSaveMode();
    }
}

void BatterySaver::followTouch(BatterySaveModeOnUI& ui) {
    if (Input::wentDown(Key::pointer) && !inputMode_) {
        inputMode_ = true;
        startPos_ = Input::pointer();
        enableCameras(true);
        brighten(ui);
    } else if (Input::isHeld(Key::pointer) && inputMode_) {
        // With a way of 400 pixels and a start at x = 100, x = 300 gives 0.5 and x = 500 ends the
        // save mode. Going left of the start counts as 0.
        const float rate = std::max(Input::pointer().x - startPos_.x, 0.0f) / ui.getStarMoveDistance();
        if (rate >= 1) return setSaveLeave();
        ui.setStarRate(rate);
    } else if (Input::cameUp(Key::pointer) && inputMode_) {
        inputMode_ = false;
        ui.setStarRate(0);
        enableCameras(false);
    }
}

void BatterySaver::brighten(BatterySaveModeOnUI& ui) {
    // darken rests while a touch lasts, so these ten seconds run from its end.
    brightCheckTime_ = brightTime;
    brightRate_ = 1;
    ui.setBrightRate(brightRate_);
}
void BatterySaver::darken(BatterySaveModeOnUI& ui) {
    brightCheckTime_ -= FrameLoop::deltaTime();
    if (brightCheckTime_ >= 0) return;
    // The light falls by half of full brightness a second: to 0.2 in 1.6 seconds, to 0 in 2.
    const float darkest = optionEnable_ == 2 ? 0 : 0.2f;
    brightRate_ = std::max(brightRate_ - 0.5f * FrameLoop::deltaTime(), darkest);
    ui.setBrightRate(brightRate_);
}

} // namespace game
