#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "engine/objects/Ref.h"
#include "messages/party/PartyInvitations.h"
#include "messages/party/PartyMemberState.h"

namespace game {

class Rect;

// The part of the main menu that shows the player's parties, while there is one.
class IPartyWidget {
public:
    using Members = List<std::shared_ptr<NetMsg::PartyMember>>;

    inline static Ref<IPartyWidget> instance;

    virtual void Set(uint64_t fieldPartyId, const Members& fieldParty, const Members& dungeonParty) = 0;
    virtual void SelectDungeonTab() = 0;
    // A battle has something to show in that tab, which is then chosen. It stays the battle's.
    virtual void SetDungeonWidget(Rect&) {}
    // A member has gained experience, at that rate of the full amount.
    virtual void ShowPartyExp(uint64_t memberId, int64_t gainExp, float expRate) = 0;
    // The player answers there.
    virtual void AddInvitationNotify(const NetMsg::PartyInvite::Notify& notify) = 0;
    virtual void RemoveInvitationNotify(uint64_t partyId) = 0;

protected:
    ~IPartyWidget() = default;
};

} // namespace game
