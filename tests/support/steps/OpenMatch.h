#pragma once

#include "messages/competition/CompetitionRooms.h"

namespace game {

// Opens a room for a match, which anybody may join.
inline NetMsg::Competition::CompetitionCreate openMatch(ContentType type = ContentType::Battle_Arena,
                                                        const char* field = "DuelRing") {
    NetMsg::Competition::CompetitionCreate create;
    create.contentType = type;
    create.fieldId = field;
    create.title = "Fight me!";
    create.isPublic = true;
    return create;
}

} // namespace game
