#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace game {

// Logs what happens to its object, for developers.
class SceneObjectEventDebug : public Component {
public:
    std::string eventsToReceive = "onCreate;onEnable;onStart;onDisable;onDestroy";
    std::string DebugText; // in each line

    void onCreate() override { log("onCreate"); }
    void onEnable() override { log("onEnable"); }
    void onStart() override { log("onStart"); }
    void onDisable() override { log("onDisable"); }
    void onDestroy() override { log("onDestroy"); }
    COMPONENT

private:
    void log(const char* event) const;
};

} // namespace game
