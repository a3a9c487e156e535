#pragma once

#include <functional>

#include "data/quests/ContentType.h"

namespace game {

class Component;
class Label;

// Contents whose tickets are time sell more of it for a thing, some times a day: as ContentsUnlockTable says.
namespace MoreTime {

// Asks the player, unless he has bought all of today, and then the server. Who lacks the price is offered the
// way to a store that has it.
void offer(Component& asker, ContentType content, std::function<void()> bought = {});
// "2 / 3": how often he still can today.
void showLeft(Label* label, ContentType content);

} // namespace MoreTime
} // namespace game
