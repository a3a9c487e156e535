/*
 * Builds a character's card from either a live team row or a stored detail record, adds the guild
 * and fingerprints the result. Both filling constructors and Set end in SetGuild, which ends in
 * RecalcHash, so fields covered by the hash have to be in place before SetGuild runs. A card from
 * CreateDeleted skips that path and keeps hash 0.
 */
#include "records/guild/AvatarGuildSchema.h"

#include "core/ids/Crc16.h"
#include "data/characters/ChaoTable.h"
#include "data/framework/Data.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/LicenseInfo.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/TeamTable.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

// Race and online state are set here because Set leaves them alone. They are initialised before
// the body runs, so the hash computed at the end of Set already counts the card as online.
AvatarGuildSchema::AvatarGuildSchema(const TeamTable& team, const GuildJoinStateSchema* guildState)
    : teamId(team.Id), raceType(RaceType::create(team.raceType)), online(true) {
    Set(team, guildState);
}

AvatarGuildSchema::AvatarGuildSchema(const DetailTeamInfo& detail, const GuildJoinStateSchema* guildState)
    : teamId(detail.teamId), teamName(detail.teamName()), lastLoginTime(detail.lastLoginTime) {
    // License and monster info are each optional; without one, its fields keep their defaults.
    // Online also stays false on this path.
    if (const LicenseInfo* const license = detail.license.get()) {
        photoUid = license->photoUid;
        gender = license->gender;
        nation = license->nation;
    }
    if (const MonsterInfo* const unit = detail.monsterInfo.get()) {
        raceType = unit->raceType;
        level = unit->level;
        chaoGrade = unit->chaoGrade;
    }
    // Comes last because it computes the hash over the fields filled above.
    SetGuild(guildState);
}

std::shared_ptr<AvatarGuildSchema> AvatarGuildSchema::CreateDeleted(uint64_t teamId) {
    auto card = std::make_shared<AvatarGuildSchema>();
    card->teamId = teamId;
    return card;
}

void AvatarGuildSchema::Set(const TeamTable& team, const GuildJoinStateSchema* guildState) {
    teamName = team.teamName;
    photoUid = team.photoUid;
    level = team.level;
    gender = team.gender;
    nation = team.nation;
    lastLoginTime = team.lastLoginTime;
    const ChaoTable* const steps = Data::GetTable<ChaoTable>();
    // Without the table the grade falls back to None instead of failing.
    chaoGrade = steps ? steps->GetCalcChaoStep(team.killedPlayerCount) : ChaoGrade::None;
    SetGuild(guildState);
}

void AvatarGuildSchema::SetGuild(const GuildJoinStateSchema* guildState) {
    // A null state counts as not joined, so the dereferences below run only when a state exists.
    // Leaving a guild clears all three fields, so no old name or mark lingers.
    const bool joined = GuildJoinStateSchema::hasJoinedGuild(guildState, GuildSchema::MemberType::Member);
    guildId = joined ? guildState->guildId : 0;
    guildName = joined ? guildState->guildName : Text();
    guildMark = joined ? guildState->mark : 0;
    RecalcHash();
}

// Chains the shown fields through one CRC in a fixed order. Numbers contribute only their lowest
// byte, so a level going from 1 to 257 leaves the hash as it was. teamId, raceType and
// lastLoginTime are not covered, so a change in them alone does not show.
void AvatarGuildSchema::RecalcHash() {
    // The lowest byte of a number.
    const auto byte = [](auto number) { return static_cast<uint8_t>(number); };
    hash = Crc16()
               .Compute(teamName)
               .Compute(byte(photoUid))
               .Compute(byte(level))
               .Compute(byte(gender))
               .Compute(byte(nation))
               .Compute(byte(guildId))
               .Compute(guildName)
               .Compute(byte(guildMark))
               .Compute(byte(chaoGrade))
               .Compute(byte(online))
               .Build();
    // 0 is kept for a card whose hash was not computed yet, so a real result of 0 becomes 1.
    if (hash == 0) hash = 1;
}

void AvatarGuildSchema::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("teamName", teamName);
    s.sync("photoUid", photoUid);
    s.sync("raceType", raceType);
    s.sync("level", level);
    s.sync("gender", gender);
    s.sync("nation", nation);
    s.sync("lastLoginTime", lastLoginTime);
    s.sync("guildId", guildId);
    s.sync("guildName", guildName);
    s.sync("guildMark", guildMark);
    s.sync("online", online);
    s.sync("hash", hash);
    s.syncenum("chaoGrade", chaoGrade);
}

} // namespace game
