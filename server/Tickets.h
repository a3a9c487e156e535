#pragma once

#include "data/quests/ContentType.h"

namespace game {

class Player;

// What the sample game's server takes from a character for a content: an entry of the day, or one that was
// bought, where ContentsUnlockTable asks for any.
namespace Tickets {

void need(const Player& player, ContentType content); // refuses the request of who has none left
void use(Player& player, ContentType content); // one entry. A stay that is paid by its length costs none

} // namespace Tickets
} // namespace game
