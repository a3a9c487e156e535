#pragma once

#include <memory>
#include <string>

#include "data/framework/IData.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a skill sends out that lives on its own in the battle: a row of ProjectileTable.
class ProjectileData : public IData<std::string> {
public:
    std::string name;

    // What each kind of projectile has of its own. At most one is present.
    struct ArrowRain {
        float radius = 10;
        float duration = 3;
        int32_t arrowNum = 10;
        float arrowDmgRadius = 3;
    };
    struct Pierce {
        float pierceDist = 100;
        int32_t maxHitCount = 0;
    };
    struct MultiMissile {
        int32_t count = 10;
    };
    struct Dot {
        float duration = 2;
        float range = 0;
    };
    struct Chain {
        int32_t maxBounce = 4;
        float dmgRadius = 0;
    };
    struct Mine {
        float check_radius = 10;
        float explosion_radius = 10;
    };
    struct DotSquare {
        float duration = 2;
        float width = 0;
        float height = 0;
    };
    Maybe<ArrowRain> ext_ArrowRain;
    Maybe<Pierce> ext_Pierce;
    Maybe<MultiMissile> ext_MultiMissile;
    Maybe<Dot> ext_Dot;
    Maybe<Chain> ext_Chain;
    Maybe<Mine> ext_Mine;
    Maybe<DotSquare> ext_DotSquare;

    // Whether the server tells whom it hits. It does not for a plain projectile.
    bool needSync() const { return false; }

    std::string GetId() const override { return name; }
    void SetId(std::string id) override { name = std::move(id); }
    std::shared_ptr<ProjectileData> Clone() const { return std::make_shared<ProjectileData>(*this); }
    void sync(ISynchronizer& s) override { s.sync("name", name); }
};

} // namespace game
