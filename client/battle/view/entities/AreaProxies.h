#pragma once

#include "battle/entities/AreaEntity.h"
#include "battle/entities/DropBox.h"
#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/IMonsterProxy.h"
#include "client/battle/view/entities/EntityView.h"

namespace game {

// The marks of places that mean something in a battle.

// Where flags are brought.
class FlagGoalAreaProxy : public ViewOfEntity<FlagGoalArea, IMonsterProxy> {
public:
    static const ResourcePath resrcPath;

    static FlagGoalAreaProxy* create(FlagGoalArea& flagGoalArea, WorldProxy& worldProxy);
    Vector3 getPos() const override;
    Vector3 getHitEffectPos() const override { return getPos() + Vector3::up; }
};

// Where players begin.
class StartAreaProxy : public ViewOfEntity<StartArea, IMonsterProxy> {
public:
    static const ResourcePath resrcPath;

    static StartAreaProxy* create(StartArea& startArea, WorldProxy& worldProxy);
    Vector3 getPos() const override;
    Vector3 getHitEffectPos() const override { return getPos() + Vector3::up; }
};

// A box with a buff, which hurts those around it.
class DropBoxProxy : public ViewOfEntity<DropBox, IDropBoxProxy> {
public:
    static const ResourcePath resrcPath;

    static DropBoxProxy* create(DropBox& dropBox, WorldProxy& worldProxy);
    void Damage() override;
};

} // namespace game
