#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/platform/BatterySaveModeOnUI.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "core/generic/Event.h"
#include "core/math/Vector2.h"

namespace game {

// Saves the battery while the player only watches. After some minutes without a touch on a field nothing is
// drawn any more but a clock, and then the screen grows dark. A touch shows the game for as long as it lasts,
// and a swipe along the slider brings it back.
class BatterySaver : public ModuleBase<BatterySaver> {
public:
    static Event<bool /*draws*/> fieldWanted; // or nobody would see it
    // Shows the owner only together with the game from now on: for parts that have a canvas of their own.
    static void hideWithGame(Component& owner);

    // 0: only when it is asked for; 2: until nothing is seen at all; any other: until little is seen. A
    // change ends the save mode.
    void setOptionEnabled(int32_t option);
    void EnterSaveMode();
    void resetBatterSaver(); // ends the save mode, and the time without a touch begins anew
    bool saveMode() const { return saveMode_; }

    Routine DoInit(TaskToken) override;
    void DoRelease() override { controlUI_.Release(); }
    void OnBattleStageInit(const FieldData&) override { isInField_ = true; }
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;
    void onFrame() override;

private:
    void setSaveLeave();
    static void enableCameras(bool enable);
    void followTouch(BatterySaveModeOnUI& ui);
    void brighten(BatterySaveModeOnUI& ui);
    void darken(BatterySaveModeOnUI& ui);

    static constexpr float idleTime = 300;  // seconds without a touch
    static constexpr float brightTime = 10; // seconds before it grows dark

    DelayedUILoader<BatterySaveModeOnUI> controlUI_{[] { return nullptr; }, "Ui/BatterySaveModeOnUI", true};
    int32_t optionEnable_ = 0;
    bool isInField_ = false;
    float touchedRemainTime_ = idleTime;
    bool saveMode_ = false;
    bool inputMode_ = false; // a touch that began in save mode
    Vector2 startPos_;       // where it began
    float brightCheckTime_ = brightTime, brightRate_ = 1;
};

} // namespace game
