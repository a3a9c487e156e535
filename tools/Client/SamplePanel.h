#pragma once

#include "engine/ui/QuickPanel.h"

namespace game {

// Starts what windows need, and offers samples of them to look at and to try.
class SamplePanel : public PanelTool {
public:
    bool ready() const;

    void onStart() override { startForLife(startModules()); }
    void onPanel(QuickPanel& panel) override;

private:
    Routine startModules();

    bool added_ = false; // all modules: some get ready a little later
};

} // namespace game
