/*
 * Puts together the profile that others see from a character's row, equipment, guild state and
 * collections. The guild state is settled first, since the MonsterInfo is built with it, and the
 * collection buffs are applied to the MonsterInfo last. The result is then synced field by field.
 */
#include "records/team/DetailTeamInfo.h"

#include "records/collections/CollectionInfo.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/LicenseInfo.h"
#include "records/team/TeamTable.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

void DetailTeamInfo::AvataFamilyStatus::sync(ISynchronizer& s) {
    s.sync("WeddingRingItemType", WeddingRingItemType);
    s.sync("isProposeRequestPossible", isProposeRequestPossible);
    s.sync("isAdoptRequestPossible", isAdoptRequestPossible);
}

DetailTeamInfo::DetailTeamInfo(const TeamTable& team, const Collections& chrCollections,
                               const Collections& userCollections,
                               std::vector<std::shared_ptr<ItemSchema>> equips,
                               std::shared_ptr<GuildJoinStateSchema> guildJoinState,
                               const Maybe<AvataFamilyStatus>& avataFamilyStatus)
    : teamId(team.Id),
      license(std::make_shared<LicenseInfo>(team)),
      lastLoginTime(team.lastLoginTime),
      avataFamilyStatus(avataFamilyStatus) {
    // Unless the check for Member passes, the member stays null. Writing this-> tells it from the
    // parameter of the same name.
    if (GuildJoinStateSchema::hasJoinedGuild(guildJoinState.get(), GuildSchema::MemberType::Member)) {
        this->guildJoinState = std::move(guildJoinState);
    }
    // Takes the guild state from the member, as the parameter may have been moved from by now.
    monsterInfo = std::make_shared<MonsterInfo>(team, List<Maybe<MonsterSkillInfo>>(),
                                                std::make_shared<MonsterInfo::Items>(std::move(equips)),
                                                this->guildJoinState.get());
    CollectionInfo::ApplyStaticBuffs(*monsterInfo, chrCollections);
    CollectionInfo::ApplyStaticBuffs(*monsterInfo, userCollections);
}

const Text& DetailTeamInfo::teamName() const {
    // The function returns a reference, so the empty name has to outlive the call. It serves a
    // default-constructed object, whose monsterInfo is null.
    static const Text none;
    return monsterInfo ? monsterInfo->teamName : none;
}

void DetailTeamInfo::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("monsterInfo", monsterInfo);
    s.sync("license", license);
    s.sync("guildJoinState", guildJoinState);
    s.sync("lastLoginTime", lastLoginTime);
    s.sync("avataFamilyStatus", avataFamilyStatus);
    s.sync("allowCheckStat", allowCheckStat);
}

} // namespace game
