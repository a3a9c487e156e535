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

    // Whether the server tells whom it hits. It does not for a plain projectile.
    bool needSync() const { return false; }

    std::string GetId() const override { return name; }
    void SetId(std::string id) override { name = std::move(id); }
    std::shared_ptr<ProjectileData> Clone() const { return std::make_shared<ProjectileData>(*this); }
    void sync(ISynchronizer& s) override { s.sync("name", name); }
};

} // namespace game
