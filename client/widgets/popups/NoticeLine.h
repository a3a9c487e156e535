#pragma once

#include "client/widgets/popups/AutoInactiveUI.h"

namespace game {

// Tells what has just happened. All stand in the same place, so that the next one takes it.
class NoticeLine : public AutoInactiveUI {
public:
    void onEnable() override;
    COMPONENT

private:
    inline static Ref<NoticeLine> shown_; // the last one
};

} // namespace game
