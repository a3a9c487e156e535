#pragma once

#include <vector>

#include "client/net/login/LoginProcessBase.h"
#include "messages/login/SelectTeam.h"
#include "records/fieldguide/FieldGuideInfo.h"

namespace game {

// Chooses the character to play, and brings all that belongs to it.
class LogInProcess_SelectTeam : public LoginProcessBase<LoginStep::SelectedTeamInfo> {
public:
    explicit LogInProcess_SelectTeam(uint64_t teamId) : teamId_(teamId) {}

    ConnectionType connectionType() const override { return ConnectionType::GameSvr; }
    void OnMsg(const NetMsgResult& message) override;

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    void onAnswer(const NetMsg::SelectTeam::Result& reply);

    const uint64_t teamId_;
    std::vector<std::vector<uint8_t>> bufs_; // pieces of the character, which come before the answer
    Maybe<FieldGuideInfo::SeasonInfo> fieldguideSeasonInfo_;
};

} // namespace game
