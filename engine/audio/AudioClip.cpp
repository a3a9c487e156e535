/*
 * Finds out the length, channels and frequency of a sound without decoding it. AudioClip::read()
 * tells the format by the first four bytes and passes the file to readWave() or readVorbis(),
 * which step through its parts or pages. It then checks the numbers from either and moves the
 * whole file into the result.
 */
#include "engine/audio/AudioClip.h"

#include <numeric>
#include <string_view>

#include "core/generic/Exception.h"
#include "sync/BinaryReader.h"

namespace game {

// Moves the reader past the mark whether it fits or not, so a second mark cannot be tried at the
// same place with the same reader.
static bool readsMark(BinaryReader& reader, std::string_view text) {
    const auto bytes = reader.ReadBytes(text.size());
    return std::equal(bytes.begin(), bytes.end(), text.begin());
}

// --- Ogg Vorbis: pages, of which the last one tells how many samples there were ---

namespace {

struct Page {
    int64_t samples; // up to its end; -1 for one on which no packet ends
    uint32_t stream;
    std::span<const uint8_t> content;
};

Page readPage(BinaryReader& reader) {
    if (!readsMark(reader, "OggS")) throw FormatException("it is neither Ogg Vorbis nor WAV");
    reader.ReadBytes(2); // version, flags
    Page page;
    page.samples = reader.Read<int64_t>();
    page.stream = reader.Read<uint32_t>();
    reader.ReadBytes(8); // number, checksum
    // One byte tells how many sizes follow, and their sum is the length of the content: 255, 255
    // and 10 give 520 bytes.
    const auto sizes = reader.ReadBytes(reader.Read<uint8_t>());
    page.content = reader.ReadBytes(std::accumulate(sizes.begin(), sizes.end(), std::size_t{0}));
    return page;
}

} // namespace

static Sound readVorbis(std::span<const uint8_t> bytes) {
    BinaryReader reader(bytes);
    const Page first = readPage(reader);
    BinaryReader head(first.content);
    if (!readsMark(head, "\x01vorbis")) throw FormatException("it is not Vorbis");
    head.ReadBytes(4); // version
    Sound sound;
    sound.channels = head.Read<uint8_t>();
    sound.frequency = head.Read<int32_t>();
    int64_t samples = 0;
    while (reader.remaining() > 0) {
        const Page page = readPage(reader);
        // Other streams in the same file have counts of their own and are passed over. Starting
        // from 0, the maximum also ignores pages with -1.
        if (page.stream == first.stream) samples = std::max(samples, page.samples);
    }
    // 96000 samples at 48000 give 2 seconds. A frequency of 0 does no harm to this division of
    // doubles, and read() throws for it afterwards.
    sound.length = static_cast<float>(static_cast<double>(samples) / sound.frequency);
    return sound;
}

// --- WAV: parts, of which "fmt " tells how many bytes a second takes ---

static Sound readWave(std::span<const uint8_t> bytes) {
    BinaryReader reader(bytes);
    // The mark "RIFF", which the caller has seen, and a size of 4 bytes.
    reader.ReadBytes(8);
    if (!readsMark(reader, "WAVE")) throw FormatException("it is not WAV");
    Sound sound;
    uint32_t bytesPerSecond = 0;
    for (;;) {
        const auto id = reader.ReadBytes(4);
        const std::string_view part(reinterpret_cast<const char*>(id.data()), id.size());
        const uint32_t size = reader.Read<uint32_t>();
        if (part == "data") {
            // The length needs the rate from "fmt ", so that part has to come before the samples.
            if (bytesPerSecond == 0) throw FormatException("it does not say what its samples are");
            reader.ReadBytes(size);
            sound.length = static_cast<float>(static_cast<double>(size) / bytesPerSecond);
            return sound;
        }
        // Parts are filled up to an even length: one of 5 bytes takes 6. Without that the next id
        // would be read one byte early.
        BinaryReader content(reader.ReadBytes(std::size_t{size} + size % 2));
        if (part != "fmt ") continue;
        content.ReadBytes(2); // how samples are written
        sound.channels = content.Read<uint16_t>();
        sound.frequency = content.Read<int32_t>();
        bytesPerSecond = content.Read<uint32_t>();
    }
}

Sound AudioClip::read(std::vector<uint8_t> bytes) {
    BinaryReader reader(bytes);
    Sound sound = readsMark(reader, "RIFF") ? readWave(bytes) : readVorbis(bytes);
    if (sound.channels <= 0 || sound.frequency <= 0) {
        throw FormatException("it has no channels or no frequency");
    }
    // Comes last, as the functions above read through spans of these bytes.
    sound.bytes = std::move(bytes);
    return sound;
}

} // namespace game
