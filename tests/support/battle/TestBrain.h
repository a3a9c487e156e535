#pragma once

#include <vector>

#include "battle/monsters/IBrain.h"

namespace game {

// Does nothing. Its unit helps others as far as its race does.
struct TestBrain : IBrain {
    void onDead(Monster*) override {}
    void onAreaPrepared() override {}
    void think(float step) override { steps.push_back(step); }
    float getHelpRange() const override { return -1; }
    void setPartyFollow(Monster*) override {}
    void stopPartyFollow() override {}
    bool isPartyFollowing() const override { return false; }
    void ClearSkipCount() override {}
    bool isRotatable() const override { return false; }
    BrainDebugInfo GetDebugInfo() const override { return {}; }

    std::vector<float> steps;
};

} // namespace game
