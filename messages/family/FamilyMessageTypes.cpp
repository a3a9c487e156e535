/*
 * Binds the messages about families to the serializer binder, in groups from proposals and
 * adoptions to notices and chat.
 */
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyChat.h"
#include "messages/family/FamilyMembers.h"
#include "messages/family/FamilyProposals.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindFamilyMessages(SerializerBinder& binder) {
    // FamilyRequestResult is bound once, although two messages here and FamilyAdoptRequestToSpouse
    // name it as their Result: there it is an alias and not a type of its own.
    binder.bind<FamilyProposeRequest, FamilyProposeAnswer, FamilyProposeNotify, FamilyRequestResult>();
    binder.bind<FamilyAdoptRequestToSpouse, FamilyAdoptAnswerToSpouse, FamilyAdoptAnswerToParent>();
    binder.bind<FamilyDeleteChildRequestToSpouse, FamilyDeleteChildAnswerToSpouse>();
    binder.bind<FamilyLeaveRequest, FamilyLeaveRequest::Result, FamilyInfoLoadNotify, FamilyCreatedNotify>();
    binder.bind<FamilyDestroyedNotify, FamilyListAddNotify, FamilyListRemoveNotify>();
    binder.bind<FamilyMemberUpdateNotify, FamilyAddRequestNotify, FamilyDeleteRequestNotify>();
    binder.bind<FamilyInfoNotify, CheatDivorce, CheatDivorce::Result>();
    binder.bind<CheatLeaveFamily, CheatLeaveFamily::Result>();
    binder.bind<FamilyChat, FamilyChat::Result>();
}

} // namespace game
