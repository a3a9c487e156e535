#pragma once

#include "client/battle/control/HudBase.h"
#include "engine/ui/Label.h"

namespace game {

class PetProxy;

// The name over a pet.
class PetHud : public HudBase<PetProxy> {
public:
    Ref<Label> tmp_name;

    void init(PetProxy& proxy) override;
    void Invalidate() override;
    COMPONENT
};

} // namespace game
