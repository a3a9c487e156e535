#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "client/battle/scenes/ArenaResult.h"
#include "client/modes/ResultWindow.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;

// One of the two who have fought a duel.
class ArenaObserverSide : public Component {
public:
    struct Fighter {
        uint64_t uid = 0;     // the character
        std::string presetId; // the ready-made one that it has played; empty for its own
        ArenaResult result = ArenaResult::Draw;
    };

    Ref<SceneObject> win, lose, draw;
    Ref<AvatarWidget> avatar;
    // Of the ready-made character; hidden without one.
    Ref<Image> imgPreset;
    Ref<Label> strPreset;

    void Set(const Fighter& fighter);
    COMPONENT
};

// How a duel has ended for both sides. It is for those who have watched it, and lies over the numbers.
class ArenaObserverResultWindow : public ResultWindow {
public:
    Ref<ArenaObserverSide> red, blue;
    Ref<Button> Btn_Return;

    void Set(const ArenaObserverSide::Fighter& redFighter, const ArenaObserverSide::Fighter& blueFighter,
             std::function<void()> returned);

    bool closeOthers() const override { return false; }
    void onCreate() override;
    COMPONENT
};

} // namespace game
