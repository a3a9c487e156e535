#pragma once

#include <functional>

#include "engine/objects/Component.h"

namespace game {

// For who gets no answer to what he shows. When that has gone with the line, it asks again once the player is
// back, unless `who` is closed by then. False when there is another reason: the server refuses, or is slow.
//
//     fetch(this, request, answered, [this](const ReqError&) {
//         if (!askAgainWhenBack(this, [this] { load(); })) showNothing();
//     });
bool askAgainWhenBack(Component* who, std::function<void()> ask);

} // namespace game
