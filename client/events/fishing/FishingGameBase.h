#pragma once

#include <cstdint>
#include <vector>

#include "client/ui/motion/PositionAnimation.h"
#include "client/ui/windows/IPatchGame.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "messages/login/SelectTeam.h"

namespace game {

// Fishing: something bites, a mark sweeps along a gauge, and the player pulls at the right moment. How good
// that was, 0 to 2, decides what he catches. It runs on until somebody closes it.
class FishingGameBase : public IPatchGame {
public:
    struct FishData {
        int32_t score = 0; // for which it may be caught
        int32_t gold = 0;
        Sign icon;
        void authored(Authored& fields);
    };
    static constexpr int32_t mostGold = NetMsg::SelectTeam::mostFishingPoint;

    Ref<SceneObject> bg;      // the scene, which covers the screen
    Ref<SceneObject> animNPC; // the angler: a child for each state, "wait", "hit", "attack" and "finish"
    Ref<SceneObject> objBalloonText;
    Ref<SceneObject> gaugeBar;
    std::vector<Ref<SceneObject>> objJudgments; // four, from left to right: good, best between the inner ones
    Ref<PositionAnimation> objJudgmentPos;      // the mark
    Ref<Button> objGameActionTrigger;           // pulls
    std::vector<FishData> fishDatas;
    Ref<SceneObject> objRewardItem;
    Ref<Image> imgItem;
    Ref<Label> tmp_rewardGold, tmp_gold;
    Ref<SceneObject> objCool, objFail;
    Ref<AudioSource> audioSource_bgm, audioSource_effect;
    std::vector<Ref<AudioClip>> audioClips; // the bite, the fight, the end of it

    void Show(bool active) override;
    int32_t JudgmentScore() const; // by where the mark is now
    void OnClickGameAction();
    void onFrame() override { BgSetting(); } // the player may turn his device
    COMPONENT

protected:
    virtual void Init();
    virtual void open() = 0;
    virtual void close();
    virtual void ResetGame();
    void SoundPlayBGM();
    void cast(float firstWait); // the first one comes after so many seconds
    void showGold(Label* label) const;

private:
    void BgSetting();
    Routine CoStartGame(float startTime);
    Routine CoEndWait(float time);
    void GaugeGameStart();
    void stopMark();
    void OpenResult(int32_t score);
    const FishData* GetRandomFishDataByScore(int32_t score) const; // null for none
    void show(const char* state);
    void playEffect(std::size_t clip, bool loops);

    bool isInit_ = false;
    Running coMiniGame_;
};

} // namespace game
