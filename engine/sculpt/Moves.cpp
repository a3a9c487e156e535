/*
 * Turns lists of keys into clips. Each clip gets a rotation track for every resting bone and then
 * one position track for "Bip01"; tracks refer to bones and key times by their index in lists that
 * the motion keeps, so tracks with equal times share one list.
 */
#include "engine/sculpt/Moves.h"

#include <algorithm>

namespace game {

// The place of a value in a list, which gets it when it is new.
template <class T>
static uint32_t placeIn(std::vector<T>& list, const T& value) {
    const auto found = std::ranges::find(list, value);
    // Worked out before the push, which may move the list and make the iterator useless.
    const auto place = static_cast<uint32_t>(found - list.begin());
    if (found == list.end()) list.push_back(value);
    return place;
}

// Level tangents at each key: it comes to a rest there.
static void addKey(std::vector<float>& values, const std::vector<float>& value) {
    // Three groups for each key: a rotation takes 12 floats, four zeros, the quaternion, four
    // zeros.
    values.insert(values.end(), value.size(), 0);
    values.insert(values.end(), value.begin(), value.end());
    values.insert(values.end(), value.size(), 0);
}

static void addTrack(Motion& motion, std::string_view bone, Motion::Property property,
                     const Moves::Keys& keys, const auto& valueOf) {
    std::vector<float> times;
    Motion::Track track{.property = property, .line = Motion::Line::Cubic};
    for (const auto& [time, value] : keys) {
        times.push_back(time);
        addKey(track.values, valueOf(value));
    }
    // Keys must not be empty and must be in order of time, since the last one counts as the end.
    motion.length = std::max(motion.length, times.back());
    track.bone = placeIn(motion.bones, std::string(bone));
    track.times = placeIn(motion.times, times);
    motion.tracks.push_back(std::move(track));
}

static void addTurn(Motion& motion, std::string_view bone, const Moves::Keys& angles) {
    Quaternion last;
    addTrack(motion, bone, Motion::Property::Rotation, angles, [&](const Vector3& each) {
        Quaternion turn = Quaternion::Euler(each);
        const bool isFar = turn.x * last.x + turn.y * last.y + turn.z * last.z + turn.w * last.w < 0;
        // A quaternion and its negative are the same rotation. The flipped one is kept as last, so
        // the signs stay consistent along the whole track.
        if (isFar) turn = {-turn.x, -turn.y, -turn.z, -turn.w}; // the same, on the shorter way
        last = turn;
        return std::vector<float>{turn.x, turn.y, turn.z, turn.w};
    });
}

Motion& Moves::add(std::string name, std::vector<Turn> turns, const Keys& path) {
    // The reference returned holds only until the next add, which may move the clips.
    Motion& motion = clips.emplace_back(std::move(name)).motion;
    for (const auto& [bone, angles] : rest_) {
        const auto turn = std::ranges::find(turns, bone, &Turn::bone);
        addTurn(motion, bone, turn == turns.end() ? Keys{{0, angles}} : turn->angles);
    }
    addTrack(motion, "Bip01", Motion::Property::Position, path, [this](const Vector3& offset) {
        const Vector3 place = start_ + offset;
        return std::vector<float>{place.x, place.y, place.z};
    });
    return motion;
}

} // namespace game
