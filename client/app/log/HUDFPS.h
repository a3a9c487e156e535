#pragma once

#include "client/app/log/FPSAnalyzer.h"
#include "engine/ui/Label.h"

namespace game {

// Shows how many frames there are in a second, and how long the server takes to answer.
class HUDFPS : public Component {
public:
    Ref<Label> text;

    void onCreate() override;
    void onFrame() override { frames_.OnTick(); }
    COMPONENT

private:
    FPSAnalyzer frames_{1};
};

} // namespace game
