#pragma once

#include <string>
#include <vector>

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "engine/animation/Timeline.h"
#include "engine/scene/Collider.h"

namespace game {

class TutorialOverlayWindow;

// Where new characters learn to walk, to attack and to use skills, between two series of cut scenes.
class TutorialDungeonBattleSceneParam : public BattleSceneParam {
public:
    struct TimelineSetting {
        Ref<SceneObject> obj; // with its timeline
        int32_t startFrame = 0;
        int32_t endFrame = -1; // 0 or less for its own end

        void authored(Authored& fields);
    };

    // --- Set on the stage: all but the texts may be absent ---
    bool TestTimeline = false; // for its author: the first series stays where it ends
    std::vector<TimelineSetting> befores, afters;
    std::string startDlg, moveTutorialEndDlg, area2Dlg; // empty for none
    Ref<BoxCollider> moveTutorialTarget;                // where he shall walk
    Ref<SceneObject> timelineLight, playLight;

    Ref<TutorialDungeonUI> ui;

    void OnSkip(); // all of it, at once

    BattleType battleType() const override { return BattleType::TutorialDungeon; }
    DungeonUI* getUI() override { return ui; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) override;
    void Release(bool rebooting) override;

    void onCreate() override { hideTimelines(); }
    void onFrame() override;
    void onDestroy() override;
    COMPONENT

private:
    using Timelines = std::vector<TimelineSetting>;

    Routine PlayTimelines(float delay, bool mainUIShow, Timelines timelines, std::function<void()> callback);
    Routine play(TimelineSetting setting);
    void StartAfterTimeline(float delay);
    void SetLight(bool timeline) const;
    void hideTimelines() const;
    void moveNpcs() const;
    void onAfterEnds();
    Routine leave();

    Routine TutorialMove();
    Routine TutorialAttack();
    Routine TutorialSkill();
    static Routine WaitForButton(std::vector<Ref<Button>> buttons);
    bool IsPlayerInRect(const BoxCollider& collider) const;

    Ref<TutorialOverlayWindow> overlay_;
    int32_t lesson_ = 0;        // the number of its area
    bool SkipTimeline_ = false; // the player wants to see no more of this series
    bool skipTutorial_ = false; // he has skipped any, or ended the lessons early
    bool beforeTimelineEnded_ = false, afterTimelineStarted_ = false;
    Running leaving_;
};

} // namespace game
