#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

class GameServer;

// What sampledata/cab_table/Coupons.json has: each coupon once for an account, by mail.
namespace Coupons {

enum class Answer { Ok, BadRequest, Unknown, NotActive, Used };

// Uses a coupon for a character that somebody plays now, on that device: whoever only names him neither uses
// his coupons nor guesses in his place. There are ten tries a minute.
Answer use(GameServer& server, uint64_t teamId, const std::string& device, std::string_view code);

} // namespace Coupons
} // namespace game
