#pragma once

#include "core/generic/Enum.h"

namespace game {

// Why a mail was sent. MailSchema::ParseReward shows in which form each type holds its reward.
GAME_ENUM(MailType, Normal = 1, Notice, EventReward, ExpiredInfo, ExpiredInitialCostume, RequestFriend = 11,
          GuildMessage = 21, GuildRaidReward, GuildJoinRejected, QuestReward = 31, WeeklyQuestPresentReward,
          DungeonReward = 41, EventDataReward = 51, GuildPvPReward = 61, ShowDownSingleReward, PkKillReward,
          OpenSendMailBox, ShowDownSingleBountyReward, Gift = 71, StoreMail, ChangeClass, GlobalFieldReward,
          ThaiDelivery = 81, StorePayments = 91, MelvekCoupon = 101, CastleBattleParticipantReward,
          CombineVehicleFailReward, CombinePetFailReward, CastleTaxDistributed, TutorialReward,
          ProposeRejected = 200, StageUp = 300, OperationTool = 999)

// Under which heading the mailbox shows a mail.
GAME_ENUM(MailCategoryType, General, Game, Guild, Operation, Max)

} // namespace game
