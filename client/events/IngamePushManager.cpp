/*
 * Turns family requests into pushes about a person, made of the family's or member's id and a team
 * name, and defines the events for pushes and removals.
 */
#include "client/events/IngamePushManager.h"

#include "messages/family/FamilyMemberInfo.h"
#include "records/social/FamilySchema.h"

namespace game {

// constinit has both events ready before any dynamic initialiser runs, so the order of
// initialisation between sources does not matter to them.
constinit Event<PushType, const IngamePushManager::Subject&> IngamePushManager::pushed;
constinit Event<PushType> IngamePushManager::removed;

void IngamePushManager::PushFamilyRequest(PushType type, const FamilySchema& request, const Text& teamName) {
    Push(type, Person{request.family_nid, teamName});
}

void IngamePushManager::PushFamilyMemberNotifyRequest(PushType type, const NetMsg::FamilyMemberInfo& info,
                                                      const Text& teamName) {
    Push(type, Person{info.memberId, teamName});
}

} // namespace game
