#pragma once

#include "core/containers/Maybe.h"

namespace game {

// The texts of a mail that the operators have delivered.
struct DeliveryMsg {
    Text type;
    Text sender;
    Text title;
    Text message;
};

} // namespace game
