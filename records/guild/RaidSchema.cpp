/*
 * Orders raid participants, guards access to the shields and looks participants up by name.
 */
#include "records/guild/RaidSchema.h"

#include "core/containers/ContainerExtention.h"

namespace game {

int32_t RaidParticipantSchema::comparison(const RaidParticipantSchema& a, const RaidParticipantSchema& b) {
    // Scores 300 and 100 give 0 - 1 = -1. Subtracting the scores instead could overflow.
    return (a.score < b.score) - (a.score > b.score);
}

int32_t RaidSchema::getShield(int32_t idx) const {
    return ContainerExtention::Get(shields_, idx);
}

void RaidSchema::setShield(int32_t idx, int32_t value) {
    // Other indexes are ignored.
    if (idx >= 0 && idx < std::ssize(shields_)) shields_[idx] = value;
}

// The pointer is into participants and dies when that vector reallocates.
const RaidParticipantSchema* RaidSchema::find(std::string_view teamName) const {
    for (const RaidParticipantSchema& participant : participants) {
        if (participant.teamName == teamName) return &participant;
    }
    return nullptr;
}

} // namespace game
