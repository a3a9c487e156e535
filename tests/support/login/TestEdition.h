#pragma once

#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

// Another edition of the game, while it lives: a test changes its `settings`.
class TestEdition {
public:
    RegionSetting& settings = const_cast<RegionSetting&>(BuildSetting::currentSetting());

    ~TestEdition() { settings = before_; }

private:
    const RegionSetting before_ = settings;
};

} // namespace game
