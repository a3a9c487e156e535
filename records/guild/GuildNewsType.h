#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a line of a guild's news tells. The type says what the arguments of GuildNewsSchema are.
GAME_ENUM(GuildNewsType, None = -1, Create, ChangeMark, ChangeLimitLevel, ChangeJoinType, GuildLevelUp,
          Join = 10, Leave, ChangeMemberType, ChangeMaster, JoinReject, RaidCreated = 20, RaidSuccess,
          RaidFailed, CastleAcquire = 30, CastleLost, CastleKeep, CastleFailedtoAcqurire, CastleTaxAcquired,
          CastleTaxDistributed, CastleTaxDistributedWithType, CastleRewardAcquired, CastleBidSuccess = 40,
          GuildPvPWin = 50, GuildPvPLose, ExpDungeonOpen = 60, ExpDungeonClose, Union_Request = 70,
          Union_Request_Receive, Union_Request_Cancel, Union_Request_Cancel_Receive, Union_Complete,
          Union_Complete_Receive, Union_Request_Reject, Union_Request_Reject_Receive, Union_Destroy,
          Union_Destroy_Receive, Union_Auto_Cancel_Send, Union_Auto_Cancel_Receive,
          Union_Auto_Cancel_Send_TargetFull, Union_Auto_Cancel_Receive_TargetFull)

} // namespace game
