#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class CollectionSchema;
class GuildJoinStateSchema;
class ItemSchema;
class LicenseInfo;
class MonsterInfo;
class TeamTable;

// A character as others see it in its profile.
class DetailTeamInfo : public ISyncObjectNullable {
public:
    struct AvataFamilyStatus {
        int32_t WeddingRingItemType = 0;
        bool isProposeRequestPossible = false;
        bool isAdoptRequestPossible = false;

        void sync(ISynchronizer& s);
    };
    using Collections = std::vector<std::shared_ptr<CollectionSchema>>;

    uint64_t teamId = 0;
    std::shared_ptr<MonsterInfo> monsterInfo; // with its equipment and the buffs of its collections
    std::shared_ptr<LicenseInfo> license;
    std::shared_ptr<GuildJoinStateSchema> guildJoinState; // null when it is no member of a guild
    uint32_t lastLoginTime = 0;                           // in USec, 0 for never
    Maybe<AvataFamilyStatus> avataFamilyStatus;
    bool allowCheckStat = false; // others may look at its items closely

    DetailTeamInfo() = default;
    // The collections are those of the character and of its account, the equips all that it wears. The guild
    // state may be null. allowCheckStat is left to the caller.
    DetailTeamInfo(const TeamTable& team, const Collections& chrCollections,
                   const Collections& userCollections, std::vector<std::shared_ptr<ItemSchema>> equips,
                   std::shared_ptr<GuildJoinStateSchema> guildJoinState,
                   const Maybe<AvataFamilyStatus>& avataFamilyStatus);

    const Text& teamName() const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
