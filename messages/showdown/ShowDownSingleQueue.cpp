/*
 * Builds the id of a test battle's queue, the field before the difficulty: "f2" and 3 give
 * "bossdungeon.queue.f2.3".
 */
#include "messages/showdown/ShowDownSingleQueue.h"

#include "core/text/Format.h"

namespace game::NetMsg {

std::string ShowDownSingle_TestBattle::makeQueueId(std::string_view fieldId, int32_t difficulty) {
    return format("bossdungeon.queue.{0}.{1}", fieldId, difficulty);
}

} // namespace game::NetMsg
