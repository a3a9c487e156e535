#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/guild/GuildRaidSchema.h"
#include "records/guild/GuildSchema.h"

namespace game {

// What the client knows of one guild. The records are those of the server's messages, and none is null.
class GuildRecord {
public:
    static constexpr std::size_t MaxNewsCount = 50;

    std::shared_ptr<GuildSchema> info;               // never none
    List<std::shared_ptr<GuildMemberInfo>> members;  // and those who wait for admission
    List<std::shared_ptr<GuildNewsSchema>> news;     // oldest first
    Dictionary<int32_t, int32_t> inventory;          // how many it has of each material
    List<std::shared_ptr<GuildRaidSchema>> raidList; // absent until the server has told any
    Text chatNotice;
    Text castleOwned; // empty for none

    uint64_t Id() const { return info->Id; }
    int32_t Level() const;
    bool isCastleOwner() const { return !castleOwned.empty(); }

    std::shared_ptr<GuildMemberInfo> getMember(uint64_t memberId) const; // or null
    int32_t getMemberCount() const;                                      // without those who wait

    bool hasMaterial(int32_t type, int32_t num) const { return getMaterial(type) >= num; }
    int32_t getMaterial(int32_t type) const;
    void addMaterial(int32_t type, int32_t num);
    void removeMaterial(int32_t type, int32_t num);
    bool hasSkylight(int64_t stoneReq) const { return info->hasSkylight(stoneReq); }
    void reduceSkylight(int32_t val) { info->skylight -= val; }

    void addNews(std::shared_ptr<GuildNewsSchema> newsInfo); // the oldest go
    void addRaid(std::shared_ptr<GuildRaidSchema> raidInfo); // in place of the one with its id
    void removeRaid(uint64_t raidId);
    bool isRaidOpen() const;
};

} // namespace game
