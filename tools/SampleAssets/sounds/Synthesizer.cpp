/*
 * Turns a list of notes into finished samples by adding up sines with overtones, or filtered noise
 * for Wind. Recording::play sizes the buffer, lets one Player add note after note to it, then
 * measures the sum and scales it once, so the loudness may only be taken when the last note is in.
 * On the way, overtonesOf gives a note its colour and shapeOf its course in time.
 */
#include "tools/SampleAssets/sounds/Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/random/MersenneTwister.h"

namespace game {

namespace {

constexpr float round = 2 * std::numbers::pi_v<float>;
constexpr float usualLoudness = 0.1f, musicLoudness = 0.05f, usualPeak = 0.5f;

// How loud each overtone is, from the first on.
std::vector<float> overtonesOf(Voice voice) {
    switch (voice) {
        case Voice::Bell:
            return {1, 0.3f, 0.12f, 0.05f};
        case Voice::Pluck:
            return {1, 0.5f, 0.22f, 0.12f, 0.06f};
        case Voice::Flute:
            return {1, 0.16f, 0.05f};
        case Voice::Pad:
            return {1, 0.35f, 0.2f, 0.06f};
        case Voice::Horn:
            return {1, 0.6f, 0.42f, 0.25f, 0.14f, 0.07f};
        case Voice::Growl:
            return {1, 0.8f, 0.7f, 0.5f, 0.4f, 0.3f, 0.2f, 0.1f};
        default:
            return {1};
    }
}

// How loud a note is after such a part of its time, 0 to 1.
float shapeOf(Voice voice, float part, float time) {
    // Climbs from 0 within the first 3 ms and falls back to 0 over the last eighth of the note: a
    // wave cut off at full height is heard as a click.
    const float end = std::min({(1 - part) * 8, time / 0.003f, 1.0f}); // nothing cracks
    switch (voice) {
        case Voice::Bell:
            return std::exp(-5 * part) * end;
        case Voice::Pluck:
            return std::exp(-7 * part) * end;
        case Voice::Thud:
            return std::exp(-6 * part) * end;
        case Voice::Wind:
            // Loudest where part to the power of 0.6 is one half, at about 0.31, so it swells fast
            // and fades slowly. It starts and ends at 0 by itself and needs no end.
            return std::sin(std::numbers::pi_v<float> * std::pow(part, 0.6f));
        case Voice::Pad:
            return std::min({1.0f, part * 4, (1 - part) * 3});
        default:
            return std::min(1.0f, time / 0.04f) * (1 - 0.4f * part) * end;
    }
}

// Adds one note; places beyond the end are at the beginning again.
class Player {
public:
    explicit Player(std::vector<float>& samples) : samples_(samples) {}

    void add(const Note& note) {
        const auto first = static_cast<std::size_t>(note.start * Recording::frequency);
        const auto count = static_cast<std::size_t>(note.length * Recording::frequency);
        const std::vector<float> overtones = overtonesOf(note.voice);
        // The seed is fixed, so the same notes give the same noise in each run.
        MersenneTwister random(1);
        float phase = 0, air = 0, slowAir = 0;
        for (std::size_t i = 0; i < count; ++i) {
            const float time = static_cast<float>(i) / Recording::frequency, part = time / note.length;
            const float sinks = note.voice == Voice::Thud ? -18 * part : 0;
            const float trembles = note.voice == Voice::Growl ? std::sin(time * 40) * 0.8f : 0;
            const float pitch = note.pitch + note.slide * part + sinks + trembles;
            const float hertz = 440 * std::exp2((pitch - 69) / 12);
            // Summed up step by step instead of worked out from time, so a pitch that slides or
            // trembles bends the wave without a jump.
            phase += round * hertz / Recording::frequency;
            float wave = 0;
            if (note.voice == Voice::Wind) { // noise around that pitch
                // How closely the two filters follow the noise; their difference is a band around
                // the pitch. Without the cap they would overshoot: key 108, about 4186 Hz, would
                // give 1.19.
                const float open = std::min(round * hertz / Recording::frequency, 1.0f);
                air += (random.Next(-1.0f, 1.0f) - air) * open;
                slowAir += (air - slowAir) * open * 0.4f;
                wave = (air - slowAir) * 2;
            } else {
                for (std::size_t tone = 0; tone < overtones.size(); ++tone) {
                    const auto number = static_cast<float>(tone + 1);
                    // Tones above half the sample rate would fold back as false lower ones. The
                    // limit is 8820 Hz: at a pitch of 3000 Hz only 3000 and 6000 sound.
                    if (hertz * number < Recording::frequency * 0.4f)
                        wave += overtones[tone] * std::sin(phase * number);
                }
            }
            samples_[(first + i) % samples_.size()] += note.volume * shapeOf(note.voice, part, time) * wave;
        }
    }

private:
    std::vector<float>& samples_;
};

} // namespace

float Recording::loudness() const {
    constexpr std::size_t moment = frequency / 20;
    float most = 0;
    // The windows overlap by half, so a short burst on the border of two is still caught whole by
    // another.
    for (std::size_t i = 0; i < samples.size(); i += moment / 2) {
        double sum = 0;
        for (std::size_t j = i; j < std::min(i + moment, samples.size()); ++j) sum += samples[j] * samples[j];
        most = std::max(most, static_cast<float>(std::sqrt(sum / moment)));
    }
    return most;
}

Recording Recording::play(const std::vector<Note>& notes, float loopLength) {
    float length = loopLength;
    for (const Note& each : notes) {
        if (loopLength == 0) length = std::max(length, each.start + each.length);
    }
    Recording recording;
    // The extra sample keeps the buffer from being empty, as the modulo in Player::add needs at
    // least one.
    recording.samples.resize(static_cast<std::size_t>(length * frequency) + 1);
    Player player(recording.samples);
    for (const Note& each : notes) player.add(each);

    float peak = 0;
    for (const float each : recording.samples) peak = std::max(peak, std::abs(each));
    const float wanted = loopLength > 0 ? musicLoudness : usualLoudness;
    // The smaller factor wins. With a loudness of 0.05 and a peak of 0.4, 0.1 / 0.05 = 2 would
    // push the peak to 0.8, so 0.5 / 0.4 = 1.25 is taken.
    const float factor = std::min(wanted / recording.loudness(), usualPeak / peak);
    for (float& each : recording.samples) each *= factor;
    return recording;
}

} // namespace game
