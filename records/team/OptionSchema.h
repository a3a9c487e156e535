#pragma once

#include "records/base/TeamComponentSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A character's settings of the game.
class OptionSchema : public TeamComponentSchemaBase {
public:
    // Quick slots drink a potion when the hit points or the mana fall below these parts of the maximum.
    float useHpPotionRate = 0.75f;
    float useMpPotionRate = 0.5f;
    bool autoSkill = true;
    // What others may do.
    bool allowWhisper = true;
    bool allowFriend = true;
    bool allowInvite = true;
    bool allowAdopt = true;
    bool allowPropose = true;
    bool allowProposePopup = true; // a proposal shows a window of its own
    bool allowCheckStat = true;    // look at the character's items

    using TeamComponentSchemaBase::TeamComponentSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("useHpPotionRate", useHpPotionRate);
        s.sync("useMpPotionRate", useMpPotionRate);
        s.sync("autoSkill", autoSkill);
        s.sync("allowWhisper", allowWhisper);
        s.sync("allowFriend", allowFriend);
        s.sync("allowInvite", allowInvite);
        s.sync("allowAdopt", allowAdopt);
        s.sync("allowPropose", allowPropose);
        s.sync("allowProposePopup", allowProposePopup);
        s.sync("allowCheckStat", allowCheckStat);
    }
};

} // namespace game
