#pragma once

#include <cstdint>
#include <memory>

#include "data/rewards/RewardType.h"
#include "records/mail/MailSchema.h"

namespace game {

class GameServer;
struct Guild;

// What castles bring a guild. Its members have it by mail: whom those who lead it choose and, when it ends,
// who was its master.
namespace GuildFunds {

constexpr RewardType shared[] = {RewardType::Crystal, RewardType::Gold, RewardType::Topaz};

// As much as there is. Gives the letter.
std::shared_ptr<MailSchema> send(GameServer& server, Guild& guild, uint64_t teamId, RewardType type,
                                 int64_t amount);

} // namespace GuildFunds
} // namespace game
