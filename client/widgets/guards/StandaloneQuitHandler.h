#pragma once

#include "engine/objects/Component.h"

namespace game {

// While it is there, the end of the program is confirmed first.
class StandaloneQuitHandler : public Component {
public:
    void onCreate() override;
    void onDestroy() override;
    COMPONENT

private:
    static bool mayQuit();
};

} // namespace game
