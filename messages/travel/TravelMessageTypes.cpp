/*
 * Hands the messages about warps, field channels and the field guide to the binder. Requests are
 * listed together with their Result, and the cheats are bound in the same way as the ordinary
 * messages.
 */
#include "messages/travel/FieldChannels.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/FieldGuideCheats.h"
#include "messages/travel/Warps.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindTravelMessages(SerializerBinder& binder) {
    binder.bind<WarpToField, WarpToField::Result, WarpToPortal, WarpToPortal::Result>();
    binder.bind<FieldChannelInfo, FieldChannelInfo::Result, ChangeFieldChannel, ChangeFieldChannel::Result>();
    // Both are notices built on NetMsgResult, so there is no Result to list.
    // FieldguideStateNotify::Info is left out, as no message has a field of that class.
    binder.bind<FieldguideStateNotify, FieldGuide_UpdateCompletingCount>();
    binder.bind<FieldGuide_SubmitCompleted, FieldGuide_SubmitCompleted::Result>();
    binder.bind<FieldGuide_GetSpecialReward, FieldGuide_GetSpecialReward::Result>();
    binder.bind<CheatFieldGuideReset, CheatFieldGuideReset::Result>();
    binder.bind<CheatFieldGuideClear, CheatFieldGuideClear::Result>();
    binder.bind<CheatFieldGuideTimeSkip, CheatFieldGuideTimeSkip::Result>();
}

} // namespace game
