/*
 * Builds the id of a test battle's queue: field "f1" with difficulty 2 gives
 * "bossdungeon.queue.f1.2".
 */
#include "messages/showdown/ShowDownSingleBounty.h"

#include "core/text/Format.h"

namespace game::NetMsg {

std::string ShowDownSingleBounty_TestBattle::makeQueueId(std::string_view fieldId, int32_t difficulty) {
    return format("bossdungeon.queue.{0}.{1}", fieldId, difficulty);
}

} // namespace game::NetMsg
