#pragma once

#include <string_view>

namespace game {

// While a payment for an entry of the store is under way, it counts towards the limit of that entry. So who
// has given one up can buy no other: this offers him the way to his purchases, where he can end it. False
// when there is none.
bool askToFinishPayment(std::string_view storeId);

} // namespace game
