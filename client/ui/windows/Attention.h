#pragma once

namespace game::Attention {

// Something above all windows waits for the player, such as a question: keys mean nothing to what is below.
bool isAsked();

} // namespace game::Attention
