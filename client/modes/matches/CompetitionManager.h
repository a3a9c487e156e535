#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/net/Network.h"
#include "data/quests/ContentType.h"

namespace game {

class GameClient;

namespace NetMsg::Competition {
class CompetitionRoomInfo;
}

// The room in which the player arranges a match with others. The server keeps it, and CompetitionWindow shows
// it. It stays his own until he leaves, also while the match is fought.
class CompetitionManager : public ModuleBase<CompetitionManager>, public Network::IReceiveFilter {
public:
    uint64_t GetRoomId() const { return roomId_; } // 0 for none
    bool IsRoomMaster(uint64_t teamId) const { return roomMasterId_ != 0 && teamId == roomMasterId_; }

    void JoinCompetition(uint64_t roomId, const std::string& password); // none for an invitation
    void LeaveCompetition(uint64_t roomId);                             // or declines an invitation there

    // Whether the player may take part: he can pay the entry, and the operators have not closed this content.
    // Otherwise a toast tells him why not.
    static bool mayEnter(ContentType content);
    static bool IsBattleTypeCurrentField(); // of the kinds that are arranged in rooms
    // An action that leads from a match back to the room where it was arranged; empty when it was not.
    static std::function<void()> wayBack();

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogIn(TeamInfo& team) override;
    void OnLogOut() override { roomId_ = roomMasterId_ = 0; }
    void OnMsg(const NetMsgResult& message) override;

private:
    Routine joinOnReturn(uint64_t roomId, std::string password); // after a lost connection
    void showRoom(const std::shared_ptr<NetMsg::Competition::CompetitionRoomInfo>& room);

    Ref<GameClient> client_;
    uint64_t roomId_ = 0, roomMasterId_ = 0;
};

} // namespace game
