#pragma once

#include <memory>

#include "client/net/GameRequest.h"
#include "messages/base/NetMsgBase.h"

namespace game {

// Takes the request's reply: it changes the character who has asked, unless another one plays by then.
GameRequestCallback settledReply(std::shared_ptr<const NetMsgBase> request);

} // namespace game
