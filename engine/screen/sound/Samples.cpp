/*
 * Turns a sound file in memory into 16-bit samples. The first byte chooses the way: with 'O' the
 * vorbisfile library reads the bytes through readSource, otherwise the parts of a WAV file are
 * walked until its samples come. Both ways fill the same Samples, whose channels and frequency
 * come from the Sound and not from the file's own header.
 */
#include "engine/screen/sound/Samples.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <memory>

#include "core/generic/Exception.h"
#include "sync/BinaryReader.h"

namespace game {

// --- Ogg Vorbis ---

namespace {

struct Source {
    std::span<const uint8_t> bytes;
    std::size_t at = 0;
};

std::size_t readSource(void* to, std::size_t size, std::size_t count, void* from) {
    auto& source = *static_cast<Source*>(from);
    // Never more than is left, so at stays within the bytes; a result of 0 tells the library that
    // the end is reached.
    const std::size_t length = std::min(size * count, source.bytes.size() - source.at);
    std::copy_n(source.bytes.begin() + static_cast<std::ptrdiff_t>(source.at), length,
                static_cast<uint8_t*>(to));
    source.at += length;
    return size == 0 ? 0 : length / size;
}

} // namespace

// Silence takes next to no bytes: a small file could hold days of it.
static std::size_t mostValues(std::size_t fileSize) {
    constexpr std::size_t alwaysFine = 8 << 20, ofEachByte = 32;
    // Up to 256 KiB of file the fixed limit of 8388608 values counts; a file of 1 MiB may give
    // 33554432.
    return std::max(alwaysFine, fileSize * ofEachByte);
}

static void decodeVorbis(const Sound& sound, Samples& samples) {
    Source source{sound.bytes};
    OggVorbis_File file;
    // Without a function to seek, the library reads the bytes once from front to back.
    if (ov_open_callbacks(&source, &file, nullptr, 0, {readSource, nullptr, nullptr, nullptr}) != 0) {
        throw FormatException("damaged Ogg Vorbis");
    }
    const std::unique_ptr<OggVorbis_File, int (*)(OggVorbis_File*)> end(&file, ov_clear);
    std::array<char, 1 << 14> part;
    int stream = 0;
    for (;;) {
        const long length = ov_read(&file, part.data(), part.size(), 0, sizeof(int16_t), 1, &stream);
        if (length == OV_HOLE) continue; // a gap, which is skipped
        // Zero is the end. Other errors end it too, and what was decoded before them is kept.
        if (length <= 0) return;
        const std::size_t before = samples.values.size();
        // Looked at before each part is added, so the limit can be passed by one part, at most
        // 8192 values.
        if (before > mostValues(sound.bytes.size())) throw FormatException("longer than its file explains");
        samples.values.resize(before + static_cast<std::size_t>(length) / sizeof(int16_t));
        std::copy_n(part.data(), length, reinterpret_cast<char*>(samples.values.data() + before));
    }
}

// --- WAV: whole numbers of 8 or 16 bits ---

static void decodeWave(const Sound& sound, Samples& samples) {
    BinaryReader reader(sound.bytes);
    reader.ReadBytes(12);
    uint16_t kind = 0, bits = 0;
    for (;;) {
        const auto id = reader.ReadBytes(4);
        const std::string_view part(reinterpret_cast<const char*>(id.data()), id.size());
        const uint32_t size = reader.Read<uint32_t>();
        const auto content = reader.ReadBytes(size);
        if (part == "fmt ") {
            BinaryReader format(content);
            kind = format.Read<uint16_t>();
            // Channels, frequency and block sizes are passed over.
            format.ReadBytes(12);
            bits = format.Read<uint16_t>();
            constexpr uint16_t extended = 0xFFFE; // it is said further behind
            if (kind == extended) {
                format.ReadBytes(8);
                kind = format.Read<uint16_t>();
            }
        }
        if (part != "data") {
            // Parts begin at even places: one of 5 bytes takes up 6.
            if (size % 2 == 1) reader.ReadBytes(1);
            continue;
        }
        // Both are 0 until "fmt " has been read, so samples that come before it are refused.
        if (kind != 1 || (bits != 8 && bits != 16)) throw FormatException("no samples of 8 or 16 bits");
        if (bits == 8) {
            // Bytes have their silence at 128: 0 becomes -32768, 128 becomes 0 and 255 becomes
            // 32512.
            for (const uint8_t each : content)
                samples.values.push_back(static_cast<int16_t>((each - 128) * 256));
        } else {
            // An odd last byte is left out: 5 bytes make 2 values.
            samples.values.resize(size / 2);
            std::copy_n(content.data(), size / 2 * 2, reinterpret_cast<uint8_t*>(samples.values.data()));
        }
        return;
    }
}

Samples Samples::decode(const Sound& sound) {
    if (sound.channels > 2) throw FormatException("more than two channels");
    Samples samples{sound.channels, sound.frequency, {}};
    if (!sound.bytes.empty() && sound.bytes[0] == 'O') {
        decodeVorbis(sound, samples);
    } else {
        decodeWave(sound, samples);
    }
    // Cuts off a last moment that lacks a channel: 5 values on two channels become 4.
    samples.values.resize(samples.values.size() / sound.channels * sound.channels);
    return samples;
}

Samples Samples::mixed() const {
    if (channels == 1) return *this;
    Samples one{1, frequency, {}};
    for (std::size_t i = 0; i + 1 < values.size(); i += 2) {
        // The sum is an int and cannot overflow: 30000 and 20000 give 25000.
        one.values.push_back(static_cast<int16_t>((values[i] + values[i + 1]) / 2));
    }
    return one;
}

} // namespace game
