/*
 * Builds a queue's name from a field id: "a1" gives "dungeon.queue.a1".
 */
#include "messages/rooms/DungeonQueue.h"

#include "core/text/Format.h"

namespace game::NetMsg {

std::string DungeonQueue_Enqueue::makeQueueId(std::string_view fieldId) {
    return format("dungeon.queue.{0}", fieldId);
}

} // namespace game::NetMsg
