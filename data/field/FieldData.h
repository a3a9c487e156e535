#pragma once

#include <string>

#include "core/generic/Exception.h"
#include "data/framework/IData.h"

namespace game {

// An open field, a dungeon, an arena or any other battle ground. Its class tells its kind.
class FieldData : public IData<std::string> {
public:
    std::string id;
    std::string map; // the scene that shows it

    bool disabled() const { return map.empty(); }

    std::string GetId() const override { return id; }
    void sync(ISynchronizer&) override { throw NotImplementedException(); }
};

// The fields of guild raids and of guilds' experience dungeons.
class GuildRaidData : public FieldData {};
class GuildExpDungeonData : public FieldData {};

} // namespace game
