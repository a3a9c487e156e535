#pragma once

#include <cstdint>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/settings/Platform.h"
#include "records/cash/JpTradeInfoSchema.h"

namespace game {

class StoreData;

// How much real money the law lets the young spend in a game month. Clients and the server ask it.
namespace MoneyLimit {

enum class Answer : int8_t { Allowed, AgeWanted, Over };

int32_t priceOf(const StoreData& offer, Platform platform,
                std::string_view subtype); // in that platform's store

void beginMonth(JpTradeInfoSchema& spent); // if it has begun since: what was spent counts no more
// Absent: nobody has told his age yet. It always allows everything in editions without such a law.
Answer check(Maybe<JpTradeInfoSchema>& spent, int32_t price);

} // namespace MoneyLimit
} // namespace game
