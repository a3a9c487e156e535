#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "records/guild/GuildSchema.h"

namespace game {

class Component;

// The guilds that are united with the player's own, for a panel that lists them. It asks for those it does
// not know, and keeps them:
//
//     guilds_.load(this, [this] { Invalidate(); });
//     for (const uint64_t id : UnionGuilds::ids()) show(guilds_.find(id));
class UnionGuilds {
public:
    static std::vector<uint64_t> ids(); // oldest union first; 0 for a guild that the client cannot tell

    std::shared_ptr<GuildSchema> find(uint64_t guildId) const; // null while it is not known
    // Calls back when more are known. It asks for each guild once, until the panel is opened again.
    void load(Component* panel, std::function<void()> arrived);
    void onOpened() { asked_.clear(); }

private:
    std::map<uint64_t, std::shared_ptr<GuildSchema>> known_;
    std::set<uint64_t> asked_;
};

} // namespace game
