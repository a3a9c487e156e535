/*
 * Gives the notice's four fields as one line of text; an untouched addCount shows as 1.
 */
#include "messages/travel/FieldGuide.h"

#include "core/text/Format.h"

namespace game::NetMsg {

std::string FieldGuide_UpdateCompletingCount::ToString() const {
    return format("FieldGuide_UpdateCompletingCount: type={0}, tid={1}, addCount={2}, reset={3}", type, tid,
                  addCount, reset);
}

} // namespace game::NetMsg
