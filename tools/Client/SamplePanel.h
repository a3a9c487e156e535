#pragma once

#include "engine/ui/QuickPanel.h"

namespace game {

// Starts what windows need, and offers samples of them to look at and to try.
class SamplePanel : public PanelTool {
public:
    bool ready() const { return ready_; }

    void onStart() override { startForLife(startModules()); }
    void onPanel(QuickPanel& panel) override;

private:
    Routine startModules();

    bool ready_ = false;
};

} // namespace game
