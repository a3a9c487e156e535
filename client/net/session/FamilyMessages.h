#pragma once

#include "core/containers/Maybe.h"
#include "core/generic/Event.h"
#include "engine/objects/Component.h"
#include "messages/family/FamilyMembers.h"
#include "messages/family/FamilyProposals.h"

namespace game {

// Brings what the game server says about families to the session's FamilyList, and tells the player: a part
// of the session's object.
class FamilyMessages : public Component {
public:
    // Somebody has proposed marriage to the player.
    inline static Event<const Text& /*name*/, uint64_t /*teamId*/> proposed;

    void onStart() override;

private:
    void tellNews();
    void tell(const std::shared_ptr<FamilySchema>& request);
    void OnFamilyInfoLoadNotify(const NetMsg::FamilyInfoLoadNotify& notify);
    void OnFamilyAddRequestNotify(const NetMsg::FamilyAddRequestNotify& notify);
    void OnFamilyDeleteRequestNotify(const NetMsg::FamilyDeleteRequestNotify& notify);
    void OnFamilyCreatedNotify(const NetMsg::FamilyCreatedNotify& notify);
    void OnFamilyDestroyedNotify(const NetMsg::FamilyDestroyedNotify& notify);
    void OnFamilyListAddNotify(const NetMsg::FamilyListAddNotify& notify);
    void OnFamilyListRemoveNotify(const NetMsg::FamilyListRemoveNotify& notify);
    void OnFamilyProposeNotify(const NetMsg::FamilyProposeNotify& notify);
    void OnFamilyMemberUpdateNotify(const NetMsg::FamilyMemberUpdateNotify& notify);
    void OnFamilyInfoNotify(const NetMsg::FamilyInfoNotify& notify);
};

} // namespace game
