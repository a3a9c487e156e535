#pragma once

#include <string>
#include <vector>

#include "tools/SampleAssets/sounds/Synthesizer.h"

namespace game {

// A sound of the sample game. Each is a static object in the file that has its notes, so a new one changes no
// list; then it wants a row in SoundTable.
class SampleSound {
public:
    // Music has a length: it is played over and over.
    SampleSound(const char* name, std::vector<Note> notes, float loopLength = 0);

    std::string name; // of its file, without extension
    std::vector<Note> notes;
    float loopLength;

    static const std::vector<SampleSound>& all();
};

} // namespace game
