#pragma once

#include "client/battle/control/HUDText.h"
#include "client/battle/control/IVisibleHUD.h"
#include "client/battle/control/UIFollowTarget.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class Combatant;
class DamageInfo;

// Name, health and numbers over a combatant. CombatantHudPool keeps it for the next one.
class CombatantHud : public UIFollowTargetHandlerBase, public IVisibleHUD {
public:
    Ref<Slider> hp;
    Ref<Label> tmp_name;
    Ref<HUDText> damage;
    float highlightDuration = 3; // seconds for which a hit shows the health

    HudType pooledType = HudType::Monster; // of the pool that it belongs to

    // None without an interface.
    static PooledPart<CombatantHud> create(Combatant& combatant);
    void destroy();

    void Invalidate(); // its name or level is another one
    void activate(bool show);
    void setNameAlpha(float alpha); // 1 for solid. Without the name there is no health either
    void showHitInfo(bool byMyTeam, const DamageInfo& dmgInfo);
    void showHeal(float amount);

    HudType hudType() const override;
    void RefreshHudType() override { relationType_ = getRelation(); }
    HudTypeSub GetHudType() const override { return relationType_; }
    void SetVisible(bool visible) override; // its numbers show all the same

    void onFrame() override;
    COMPONENT

private:
    HudTypeSub getRelation() const;

    Ref<Combatant> combatant_;
    HudTypeSub relationType_ = HudTypeSub::Default;
    bool visible_ = true;
    float highlightTimer_ = 0;
};

} // namespace game
