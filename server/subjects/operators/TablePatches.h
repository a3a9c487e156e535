#pragma once

#include <vector>

#include "messages/events/EventNotices.h"
#include "server/State.h"

namespace game {

// Rows that have changed since the server has started: clients who come later get them, too.
struct TablePatches {
    std::vector<NetMsg::TablePatchNotify> all;
};
inline const SharedState<TablePatches> tablePatches("tablepatches");

} // namespace game
