/*
 * Declares the name label over a pet, which HUDVisibleManager shows or hides through SetVisible.
 */
#pragma once

#include "client/battle/huds/HudBase.h"
#include "client/battle/huds/IVisibleHUD.h"
#include "engine/ui/Label.h"

namespace game {

class PetProxy;

// The name over a pet.
class PetHud : public HudBase<PetProxy>, public IVisibleHUD {
public:
    Ref<Label> tmp_name;

    void init(PetProxy& proxy) override;
    void destroy() override;
    void Invalidate() override;

    HudType hudType() const override { return HudType::Pet; }
    // There is nothing to find out, as GetHudType gives the same answer for each pet.
    void RefreshHudType() override {}
    HudTypeSub GetHudType() const override { return HudTypeSub::Other; }
    void SetVisible(bool visible) override { setShouldShow(visible); }
    COMPONENT
};

} // namespace game
