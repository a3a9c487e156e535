#pragma once

#include "engine/objects/Component.h"

namespace game::Sandbox {

// Battles without a server, in a scene of their own. Ordinary play only asks whether there is one.
class TestGame : public Component {
public:
    // That of the scene which was there when somebody first asked; none in ordinary play.
    static TestGame* instance();
    static void OnLoad(); // the program starts: the next one to ask looks again

    COMPONENT
};

} // namespace game::Sandbox
