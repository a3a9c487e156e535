#pragma once

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

class RaceType;
class SfxHandle;

// A boss appears.
class BossWarningPopUp : public TimedPopUp {
public:
    Ref<Label> fmt; // with a place for its name

    void Show(const RaceType& bossType);

    void DoClose() override;
    COMPONENT

private:
    Ref<SfxHandle> sfxHandle_;
};

} // namespace game
