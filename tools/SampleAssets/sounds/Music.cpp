#include <string_view>

#include "tools/SampleAssets/sounds/SampleSound.h"

// Quiet loops: chords far away, a broken one that goes through them, and a tune now and then.
namespace game {

namespace {

struct Piece {
    float beat;              // seconds
    std::vector<int> chords; // for each bar of four beats its lowest key; minor ones are negative
    // For each bar eight places: a key above its chord in the scale, or a rest.
    std::vector<std::string_view> tune;
    Voice singer;
    float drums = 0;
};

// The keys of a chord's scale, from its lowest one on.
float keyOf(int chord, int step) {
    constexpr int major[] = {0, 2, 4, 5, 7, 9, 11}, minor[] = {0, 2, 3, 5, 7, 8, 10};
    return static_cast<float>(std::abs(chord) + (chord < 0 ? minor : major)[step % 7] + 12 * (step / 7));
}

void addBar(std::vector<Note>& notes, const Piece& piece, std::size_t bar) {
    const float begin = static_cast<float>(bar) * 4 * piece.beat;
    const int chord = piece.chords[bar];
    for (const int step : {0, 2, 4})
        notes.push_back({Voice::Pad, begin, 4.6f * piece.beat, keyOf(chord, step), 0.16f});
    notes.push_back({Voice::Pluck, begin, 3 * piece.beat, keyOf(chord, 0) - 12, 0.4f});
    constexpr int broken[] = {0, 4, 7, 9, 11, 9, 7, 4};
    const std::string_view tune = piece.tune[bar % piece.tune.size()];
    for (int i = 0; i < 8; ++i) {
        const float at = begin + static_cast<float>(i) * piece.beat / 2;
        notes.push_back({Voice::Pluck, at, 1.5f * piece.beat, keyOf(chord, broken[i]), 0.22f});
        if (tune[i] != '.')
            notes.push_back({piece.singer, at, 1.4f * piece.beat, keyOf(chord, tune[i] - '0') + 12, 0.3f});
        if (piece.drums > 0 && i % 2 == 0) {
            notes.push_back(
                {Voice::Thud, at, 0.3f, i % 4 == 0 ? 40.0f : 47.0f, piece.drums * (i % 4 == 0 ? 1 : 0.6f)});
        }
    }
}

SampleSound compose(const char* name, const Piece& piece) {
    std::vector<Note> notes;
    for (std::size_t bar = 0; bar < piece.chords.size(); ++bar) addBar(notes, piece, bar);
    return {name, notes, static_cast<float>(piece.chords.size()) * 4 * piece.beat};
}

const SampleSound title = compose("music/Title", {0.66f,
                                                  {43, 50, -52, 48, 43, 50, 48, 50},
                                                  {"4...2...", "2...0...", "4.5.4.2.", "2......."},
                                                  Voice::Bell});
const SampleSound village = compose("music/Village", {0.7f,
                                                      {48, -45, 41, 43, 48, -52, 41, 43},
                                                      {"4...2...", "........", "4.5.4.2.", "1......."},
                                                      Voice::Flute});
const SampleSound field = compose("music/Field", {0.6f,
                                                  {-50, 48, 43, -50, 53, 48, 43, -45},
                                                  {"........", "4...5.4.", "2...4...", "........"},
                                                  Voice::Flute});
const SampleSound boss = compose("music/Boss", {0.5f,
                                                {-45, -45, 41, 43, -45, -50, 52, 52},
                                                {"0..0..2.", "........", "4..2..0.", "........"},
                                                Voice::Horn,
                                                0.5f});

} // namespace

} // namespace game
