#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Component.h"

namespace game {

// Lets developers watch what the server's AI does with a monster. They put it into a scene by hand.
class BrainTestor : public Component {
public:
    uint64_t monsterUid = 0;
    float refreshDelay = 0.2f; // seconds between two questions

    std::string targetName, targetCurNode, targetDebugMsg; // what it said last

    void onStart() override { start(ask()); }
    COMPONENT

private:
    Routine ask();
};

} // namespace game
