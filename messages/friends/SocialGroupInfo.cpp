/*
 * Keeps the list of online friends and reports arrivals and departures to a listener. Add, onEnter
 * and onLeave all look a member up by team id first, which keeps one entry per character as long
 * as changes go through them. onEnter and onLeave change the list before they call the listener,
 * so it sees the finished list. The two place queries share one filter.
 */
#include "messages/friends/SocialGroupInfo.h"

#include <algorithm>

#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

// Skips null entries. Gives the end of the list when nobody matches, so callers must check before
// they dereference.
SocialGroupInfo::Members::const_iterator SocialGroupInfo::find(uint64_t teamId) const {
    return std::ranges::find_if(members.get(),
                                [&](const auto& member) { return member && member->teamId == teamId; });
}

void SocialGroupInfo::Add(const AvatarGuildSchema& avatar, Text fieldId, uint64_t battleStateId) {
    const auto member = std::make_shared<SocialMember>();
    member->teamId = avatar.teamId;
    member->teamName = avatar.teamName;
    member->fieldId = std::move(fieldId);
    member->battleStateId = battleStateId;
    // Taken as an index before edit(), since an index holds even if edit() hands out other
    // storage. For a newcomer it equals the size, which leads to push_back.
    const auto index = find(member->teamId) - members->begin();
    Members& list = members.edit();
    if (index < std::ssize(list)) {
        list[index] = member;
    } else {
        list.push_back(member);
    }
}

void SocialGroupInfo::onEnter(const std::shared_ptr<SocialMember>& member) {
    if (!member) return;
    std::shared_ptr<SocialMember> known = member;
    if (const auto found = find(member->teamId); found != members->end()) {
        known = *found;
        // The known entry is updated in place, so others who hold it see the new place too; its
        // teamName stays as it was.
        known->fieldId = member->fieldId;
        known->battleStateId = member->battleStateId;
    } else {
        members.edit().push_back(member);
    }
    tell(*known, SocialMemberState::Enter);
}

void SocialGroupInfo::onLeave(uint64_t teamId) {
    const auto found = find(teamId);
    if (found == members->end()) return;
    // A copy, because the erase may destroy the entry before the listener hears of it. Only id and
    // name are filled in; fieldId stays empty and battleStateId 0.
    SocialMember gone;
    gone.teamId = (*found)->teamId;
    gone.teamName = (*found)->teamName;
    const auto index = found - members->begin();
    members.edit().erase(members.edit().begin() + index);
    tell(gone, SocialMemberState::Leave);
}

void SocialGroupInfo::tell(const SocialMember& member, SocialMemberState state) const {
    // Calls a copy, since a listener that replaces onMemberEvent while it runs would otherwise
    // destroy itself.
    if (const auto listener = onMemberEvent) listener(member, state);
}

Maybe<SocialGroupInfo::Members> SocialGroupInfo::select(const Text& fieldId, uint64_t battleStateId,
                                                        bool same) const {
    // Without a field there is no answer at all, which differs from the empty list given when
    // nobody matches.
    if (fieldId.empty()) return {};
    Members selected;
    for (const auto& member : members) {
        if (!member) continue;
        // Both parts must match. Asked for field A and battle 5, a member at (A, 5) is in the same
        // place, while (A, 0) and (B, 5) count as elsewhere.
        const bool isHere = member->fieldId == fieldId && member->battleStateId == battleStateId;
        if (isHere == same) selected.push_back(member);
    }
    return selected;
}

Maybe<SocialGroupInfo::Members> SocialGroupInfo::getSameStateMembers(const Text& fieldId,
                                                                     uint64_t battleStateId) const {
    return select(fieldId, battleStateId, true);
}

Maybe<SocialGroupInfo::Members> SocialGroupInfo::getOtherStateMembers(const Text& fieldId,
                                                                      uint64_t battleStateId) const {
    return select(fieldId, battleStateId, false);
}

} // namespace game::NetMsg
