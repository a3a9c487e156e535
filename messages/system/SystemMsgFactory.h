#pragma once

#include <memory>
#include <string>

#include "messages/system/SystemMsgBase.h"

// System messages whose class is only known by its name.
namespace game::NetMsg::SystemMsgFactory {

// Null for an unknown name.
std::unique_ptr<SystemMsgBase> create(const std::string& type);

// The name goes first, as "type", then the message.
void serialize(SystemMsgBase& message, ISynchronizer& s);
// Null for an unknown name, after which nothing more can be read.
std::unique_ptr<SystemMsgBase> deserialize(ISynchronizer& s);

} // namespace game::NetMsg::SystemMsgFactory
