#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "engine/animation/Timeline.h"
#include "engine/objects/SceneObject.h"

namespace game {

class QuestTotalInfo;

// Plays the cut scene of somebody whom the hero visits for a quest.
class QuestTimelineController : public Component {
public:
    static constexpr float BlendingDuration = 1.5f; // seconds in which the game's view comes back at its end

    // From that task of the main quest on the cut scene repeats that part of it, in sixtieths of a second.
    struct TimelineState {
        int32_t questId = 0, taskId = 0;
        int32_t start = 0, end = 0;

        double startTime() const { return start / 60.0; }
        double endTime() const { return end / 60.0; }
        void authored(Authored& fields);
    };

    bool exclusive = false;        // players see nothing else meanwhile; so it is with a camera of its own
    std::string dialog;            // what is said in it, or empty
    ResourcePath timelineTemplate; // empty for what stands on the stage
    Ref<Timeline> timeline;
    Ref<SceneObject> timelineObj; // that holds the cut scene
    std::vector<TimelineState> states;

    float duration() const; // seconds, 0 without a cut scene
    bool playing() const { return playing_; }
    int32_t curTimelineState() const { return curTimelineState_; } // among the states

    void Play();
    void Stop();

    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    COMPONENT

private:
    bool findTimeline();
    bool loadTimeline();
    void begin();
    void OnQuestChanged(const QuestTotalInfo& quests);
    Routine fadeOut(float delay);

    int32_t curTimelineState_ = 0;
    bool playing_ = false;
    int stopHandler_ = 0; // of the timeline's end, while it plays
    Running fadingOut_;
};

} // namespace game
