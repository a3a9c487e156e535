#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

class Character;
class MonsterInfo;

// The stage on which a new creature appears: first its effects alone, then the place from nearby, then the
// creature.
class SummonEffect : public Component {
public:
    Ref<SceneObject> Camera1, Camera2; // for the first part, for the others
    Ref<SceneObject> modelPlace;
    std::vector<Ref<SceneObject>> effects;                            // begin anew each time
    float cam1duration = 5.75f, summonduration = 1, cam2duration = 2; // seconds, in this order
    std::string seq = "basicseq1";                                    // what the creature plays

    SummonEffect();
    ~SummonEffect() override;

    void Set(const MonsterInfo& monsterInfo); // in place of the last one
    void Play(std::function<void()> onEnd);   // from the beginning

    void onFrame() override;
    void onDisable() override;
    COMPONENT

private:
    Routine DoPlay();

    std::unique_ptr<Character> model_; // or none
    std::function<void()> onEnd_;
    Running playing_;
    bool hidInfoBar_ = false; // which comes back with the end of all that
};

} // namespace game
