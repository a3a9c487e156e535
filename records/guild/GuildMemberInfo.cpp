/*
 * Joins a character's membership row with its public card to make one line of the member list. The
 * membership supplies grade, contributions and join date; the card supplies name, online state and
 * last login. The card may be null, and each getter that reads it then gives an absent name, false
 * or 0.
 */
#include "records/guild/GuildMemberInfo.h"

#include "core/generic/Exception.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/FriendType.h"
#include "sync/ISynchronizer.h"

namespace game {

GuildMemberInfo::GuildMemberInfo(const GuildJoinStateSchema* joinInfo,
                                 std::shared_ptr<AvatarGuildSchema> avatarInfo)
    : avatar(std::move(avatarInfo)) {
    // Checked before the first dereference, so no line can exist for a character without a
    // membership row.
    if (!joinInfo) throw Exception("[GuildMemberSchema] not a guildmember");
    teamId = joinInfo->teamId;
    LoadFrom(*joinInfo);
}

// Leaves teamId and avatar as they are, so a caller refreshing a line must pass the row of the
// same character.
void GuildMemberInfo::LoadFrom(const GuildJoinStateSchema& joinInfo) {
    contributionOfWeek = joinInfo.contributionOfWeek;
    thisWeek = joinInfo.thisWeek;
    totalContribution = joinInfo.totalContribution;
    totalSkylight = joinInfo.totalSkylight;
    memberType = joinInfo.memberType;
    joinDate = joinInfo.joined;
}

Text GuildMemberInfo::GetName() const {
    return avatar ? avatar->teamName : Text();
}

FriendType GuildMemberInfo::GetFriendType() const {
    return FriendType::Guild;
}

bool GuildMemberInfo::GetOnline() const {
    return avatar && avatar->online;
}

uint32_t GuildMemberInfo::GetLastLoginTime() const {
    return avatar ? avatar->lastLoginTime : 0;
}

bool GuildMemberInfo::CanBeDegraded() const {
    if (!avatar) return false;
    const GuildSchema::MemberType grade{memberType};
    // A card with teamId 0 lets a master qualify at once, without waiting for the login time to
    // age.
    if (avatar->teamId == 0 && grade == GuildSchema::MemberType::Master) return true;
    // Grades compare by their number, so those below Elder never qualify, however long they stay
    // away.
    return grade >= GuildSchema::MemberType::Elder &&
           GuildJoinStateSchema::isDegradeTimeOver(avatar->lastLoginTime);
}

void GuildMemberInfo::sync(ISynchronizer& s) {
    s.sync("name", teamId);
    s.sync("contributionOfWeek", contributionOfWeek);
    s.sync("thisWeek", thisWeek);
    s.sync("totalContribution", totalContribution);
    s.sync("totalSkylight", totalSkylight);
    s.sync("memberType", memberType);
    s.sync("joinDate", joinDate);
    s.sync("avatar", avatar);
}

} // namespace game
