/*
 * Gathers the sounds as their static objects are constructed.
 */
#include "tools/SampleAssets/sounds/SampleSound.h"

#include <utility>

namespace game {

// Made at the first call, since static objects of different files are constructed in no fixed
// order.
static std::vector<SampleSound>& list() {
    static std::vector<SampleSound> list;
    return list;
}

SampleSound::SampleSound(const char* name, std::vector<Note> notes, float loopLength)
    : name(name), notes(std::move(notes)), loopLength(loopLength) {
    list().push_back(*this);
}

const std::vector<SampleSound>& SampleSound::all() {
    return list();
}

} // namespace game
