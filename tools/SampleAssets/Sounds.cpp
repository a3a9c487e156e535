/*
 * Mixes tones into a buffer of floats, then packs it as a mono WAV file with 16 bits a sample.
 * Tones that overlap add up without a limit in the buffer. Only the packing clamps the sum, so a
 * mix that is too loud gets flat peaks instead of wrapping round.
 */
#include "tools/SampleAssets/Sounds.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string_view>

#include "core/random/MersenneTwister.h"
#include "sync/BinaryWriter.h"

namespace game {

constexpr int32_t frequency = 22050; // samples a second

std::vector<uint8_t> makeSound(const std::vector<Tone>& tones) {
    float length = 0;
    for (const Tone& each : tones) length = std::max(length, each.start + each.length);
    std::vector<float> samples(static_cast<std::size_t>(length * frequency));
    // The fixed seed makes a hiss come out the same at each run.
    MersenneTwister random(1);
    for (const Tone& tone : tones) {
        const auto first = static_cast<std::size_t>(tone.start * frequency);
        const auto count = static_cast<std::size_t>(tone.length * frequency);
        // Rounding of the floats could carry a tone past the buffer's end, hence the second test.
        for (std::size_t i = 0; i < count && first + i < samples.size(); ++i) {
            const float time = static_cast<float>(i) / frequency;
            // Squared below: halfway through a tone a quarter of its volume is left.
            const float left = 1 - time / tone.length;
            const float wave = tone.frequency > 0
                                   ? std::sin(2 * std::numbers::pi_v<float> * tone.frequency * time)
                                   : random.Next(-1.0f, 1.0f);
            samples[first + i] += tone.volume * left * left * wave;
        }
    }

    BinaryWriter file;
    const auto write = [&](std::string_view text) {
        for (const char each : text) file.Write(each);
    };
    const auto size = static_cast<uint32_t>(samples.size() * sizeof(int16_t));
    write("RIFF");
    // Counts what follows this field: 36 more bytes of header, then the samples.
    file.Write(size + 36);
    write("WAVEfmt ");
    file.Write(uint32_t{16});
    file.Write(uint16_t{1}); // plain samples
    file.Write(uint16_t{1}); // one channel
    file.Write(frequency);
    file.Write(frequency * int32_t{sizeof(int16_t)});
    file.Write(uint16_t{sizeof(int16_t)});
    file.Write(uint16_t{16}); // bits of a sample
    write("data");
    file.Write(size);
    for (const float each : samples) {
        file.Write(static_cast<int16_t>(std::clamp(each, -1.0f, 1.0f) * INT16_MAX));
    }
    return file.release();
}

} // namespace game
