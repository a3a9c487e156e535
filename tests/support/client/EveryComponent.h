#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/templates/Templates.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {

// Checks that each component that the program knows can be made without a file, lives for two frames and can
// be copied.
inline void makeEveryComponent(TestEngine& engine) {
    for (const ComponentType* type : ComponentTypes::all()) {
        if (!type->make) continue;
        const LogCapture log(Logger::levelWarning);
        SceneObject* made = Templates::make(type->name, engine.canvas());
        Templates::copy(*made, engine.canvas());
        engine.frames(2);
        EXPECT_EQ(log.lines(), std::vector<std::string>()) << type->name;
        for (SceneObject* each : engine.canvas()->children()) each->destroyNow();
    }
}

} // namespace game
