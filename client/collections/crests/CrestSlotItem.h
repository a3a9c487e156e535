#pragma once

#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class CrestBuffData;

// A slot of the crest board, with its crest if it has one.
class CrestSlotItem : public WidgetBase {
public:
    struct State {
        const CrestBuffData* crest = nullptr;
        bool isLocked = false;  // it keeps its crest
        bool isInBingo = false; // part of a complete line
    };

    Ref<SceneObject> bingoed, locked, locked2;
    Ref<Image> abilIcon, jemImage;
    Ref<Image> ground;         // in the colour of its crest, hidden without one; may be absent
    std::vector<Color> colors; // of the crests, by their numbers from 1 on
    Ref<Label> abilValue;
    Ref<SceneObject> fxObtain;

    void Set(const State& state, bool obtainFx); // with the effect of a new crest
    const State& state() const { return state_; }

    void DoInvalidate() override;
    COMPONENT

private:
    void playObtained();
    Color colorOf(const CrestBuffData& crest) const;

    State state_;
    Running obtained_;
};

} // namespace game
