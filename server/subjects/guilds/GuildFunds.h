#pragma once

#include <cstdint>
#include <memory>

#include "data/rewards/RewardType.h"
#include "records/mail/MailSchema.h"

namespace game {

class GameServer;
class Player;
struct Guild;

// What castles bring a guild. Members get it by mail: the leaders choose who, and when the guild ends its
// last master gets all.
namespace GuildFunds {

constexpr RewardType shared[] = {RewardType::Crystal, RewardType::Gold, RewardType::Topaz};

// Takes the amount from the guild, which must have it, and mails it to the member. Gives the mail. `by` is
// who has chosen him.
std::shared_ptr<MailSchema> send(GameServer& server, Guild& guild, uint64_t teamId, RewardType type,
                                 int64_t amount, const Player* by);

} // namespace GuildFunds
} // namespace game
