#pragma once

#include <memory>
#include <string>

#include "core/effects/EffectPath.h"
#include "data/combat/MovePath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/IData.h"
#include "data/skills/projectiles/ProjectileKinds.h"

namespace game {

// What a skill sends out that lives on its own in the battle: an arrow, a laser, a mine. A row of
// ProjectileTable.
class ProjectileData : public CSVTableData, public IData<std::string> {
public:
    using ExtData = ProjectileKinds::ExtData;

    std::string name;
    float _speed = 20;
    float _accel = 0;
    float _lifetimeAfterHit = 0; // seconds
    MovePath movePath;
    bool onGround = false; // on a Direct path it stays at this distance above the ground
    float _groundDistance = 0;
    // Whether its start goes with the shooter and its end with the target. Otherwise they stay where they
    // were when it was fired.
    bool startRelative = false;
    bool targetRelative = true;
    bool shareMove = false; // the view starts it where the simulation does, not at a point of the model
    bool dash = false;      // takes the shooter along
    EffectPath effPath;     // follows from the name

    // At most one is present, none in a plain projectile: see ProjectileKinds::Factory.
    Maybe<ProjectileKinds::ArrowRain> ext_ArrowRain;
    Maybe<ProjectileKinds::BloodSucking> ext_BloodSucking;
    Maybe<ProjectileKinds::Chain> ext_Chain;
    Maybe<ProjectileKinds::Dot> ext_Dot;
    Maybe<ProjectileKinds::Laser> ext_Laser;
    Maybe<ProjectileKinds::Lightning> ext_Lightning;
    Maybe<ProjectileKinds::Pierce> ext_Pierce;
    Maybe<ProjectileKinds::Tarintus_Skill1> ext_Tarintus_Skill1;
    Maybe<ProjectileKinds::ThrowMarble> ext_ThrowMarble;
    Maybe<ProjectileKinds::GhostStorm> ext_GhostStorm;
    Maybe<ProjectileKinds::CurvedMissile> ext_CurvedMissile;
    Maybe<ProjectileKinds::MultiMissile> ext_MultiMissile;
    Maybe<ProjectileKinds::TimeBomb> ext_TimeBomb;
    Maybe<ProjectileKinds::Mine> ext_Mine;
    Maybe<ProjectileKinds::DotSquare> ext_DotSquare;

    // Whether the server tells whom it hits.
    bool needSync() const;

    std::string GetId() const override { return name; }
    void SetId(std::string id) override;
    std::shared_ptr<ProjectileData> Clone() const { return std::make_shared<ProjectileData>(*this); }

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
