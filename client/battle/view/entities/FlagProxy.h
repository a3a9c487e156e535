#pragma once

#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/Flag.h"
#include "client/battle/view/entities/EntityView.h"

namespace game {

// A flag that lies on the ground. While somebody has it, he shows it, and this view stays hidden in his hand.
class FlagProxy : public ViewOfEntity<Flag, IFlagProxy> {
public:
    static const ResourcePath resrcPath, hudPath;

    static FlagProxy* create(Flag& flag, SceneObject* parent, WorldProxy& worldProxy);
    Combatant* holder() const { return holder_; } // none also when he cannot be seen

    float operateDist() const override { return 1; }
    bool isOperatable() const override { return !holder_; }
    // The hero takes the flag, unless he has one.
    void operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) override;
    std::string getTagName() const override { return "Flag"; }
    void OnHolderChanged(uint64_t oldHolder, uint64_t newHolder) override;

    int frameOrder() const override { return FrameOrder::groundPins; } // after its holder
    void onLateFrame() override;

private:
    void showLying(bool show);

    Ref<Combatant> holder_;
};

} // namespace game
