/*
 * Rounds a party member's position to even whole numbers, compares two states and hands the fields
 * to a synchronizer. Since changed() compares rounded positions, a move from 6.1 to 7.9 goes
 * unnoticed.
 */
#include "messages/party/PartyMemberState.h"

#include <cmath>
#include <tuple>

namespace game::NetMsg {

void PartyMemberState::setPosition(const Vector3& pos) {
    posX = FPos2IPos(pos.x);
    posY = FPos2IPos(pos.z);
}

int32_t PartyMemberState::FPos2IPos(float pos) {
    // The largest float below 2^31. The next one, 2^31 itself, would overflow in the doubling.
    constexpr float most = 2147483520.0f; // what fits 32 bits
    // Halving, cutting and doubling leaves an even number: 7.9 goes through 3.95 and 3 to 6, and
    // -7.9 to -6. NaN fails the comparison and so gives 0.
    return std::abs(pos) <= most ? static_cast<int32_t>(pos * 0.5f) * 2 : 0;
}

Vector3 PartyMemberState::FVec32IVec(const Vector3& pos) {
    return {static_cast<float>(FPos2IPos(pos.x)), 0, static_cast<float>(FPos2IPos(pos.z))};
}

bool PartyMemberState::changed(const PartyMemberState& s) const {
    const auto shown = [](const PartyMemberState& state) {
        // Ties references, so nothing is copied. teamId is left out: states that differ only in it
        // count as unchanged.
        return std::tie(state.battleStateId, state.hp, state.mp, state.flag, state.buffs, state.debuffs,
                        state.fieldId, state.level, state.channelNumber, state.posX, state.posY);
    };
    return shown(*this) != shown(s);
}

void PartyMemberState::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("level", level);
    s.sync("battleStateId", battleStateId);
    s.sync("hp", hp);
    s.sync("mp", mp);
    s.sync("flag", flag);
    s.sync("buffs", buffs);
    s.sync("debuffs", debuffs);
    s.sync("fieldId", fieldId);
    s.sync("channelNumber", channelNumber);
    s.sync("posX", posX);
    s.sync("posY", posY);
}

} // namespace game::NetMsg
