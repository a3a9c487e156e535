/*
 * Turns a recording of one channel into the bytes of a sound file, either plain WAV or Ogg Vorbis.
 * toWave writes a header and then the samples as 16-bit numbers. toVorbis feeds a VorbisWriter in
 * pieces: its constructor writes the headers, write() encodes and collects pages in file, and a
 * last call with a count of 0 closes the stream.
 */
#include "tools/SampleAssets/sounds/SoundFiles.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <string_view>

#include "core/generic/Exception.h"
#include "sync/BinaryWriter.h"

namespace game {

std::vector<uint8_t> toWave(const Recording& recording) {
    BinaryWriter file;
    const auto write = [&](std::string_view text) {
        for (const char each : text) file.Write(each);
    };
    const auto size = static_cast<uint32_t>(recording.samples.size() * sizeof(int16_t));
    write("RIFF");
    // RIFF counts what follows this number: 4 bytes for WAVE, 24 for the format chunk and 8 for
    // the head of the data, so 36 besides the samples.
    file.Write(size + 36);
    write("WAVEfmt ");
    file.Write(uint32_t{16});
    file.Write(uint16_t{1}); // plain samples
    file.Write(uint16_t{1}); // one channel
    file.Write(Recording::frequency);
    file.Write(Recording::frequency * int32_t{sizeof(int16_t)});
    file.Write(uint16_t{sizeof(int16_t)});
    file.Write(uint16_t{16}); // bits of a sample
    write("data");
    file.Write(size);
    for (const float each : recording.samples) {
        // Clamped first, because a float beyond the range of int16_t has no defined conversion.
        // 1.0 becomes 32767, and 0.5 becomes 16383 as the fraction is cut off.
        file.Write(static_cast<int16_t>(std::clamp(each, -1.0f, 1.0f) * INT16_MAX));
    }
    return file.release();
}

// --- Ogg Vorbis ---

namespace {

class VorbisWriter {
public:
    VorbisWriter() {
        vorbis_info_init(&info_);
        if (vorbis_encode_init_vbr(&info_, 1, Recording::frequency, 0.3f) != 0) {
            throw InvalidOperationException("No Vorbis encoder for these samples");
        }
        vorbis_comment_init(&comment_);
        vorbis_analysis_init(&state_, &info_);
        vorbis_block_init(&state_, &block_);
        ogg_stream_init(&stream_, 1);
        ogg_packet packets[3];
        vorbis_analysis_headerout(&state_, &comment_, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& each : packets) ogg_stream_packetin(&stream_, &each);
        // Flushed so that the headers have their pages to themselves and sound begins on a new
        // one, as Ogg Vorbis demands.
        writePages(ogg_stream_flush);
    }
    ~VorbisWriter() {
        ogg_stream_clear(&stream_);
        vorbis_block_clear(&block_);
        vorbis_dsp_clear(&state_);
        vorbis_comment_clear(&comment_);
        vorbis_info_clear(&info_);
    }
    VorbisWriter(const VorbisWriter&) = delete;
    VorbisWriter& operator=(const VorbisWriter&) = delete;

    // Writes sound. A count of 0 ends the file.
    void write(const float* samples, int count) {
        if (count > 0) std::copy_n(samples, count, vorbis_analysis_buffer(&state_, count)[0]);
        // A count of 0 tells the encoder that the sound is over, so no more samples may follow.
        vorbis_analysis_wrote(&state_, count);
        while (vorbis_analysis_blockout(&state_, &block_) == 1) {
            vorbis_analysis(&block_, nullptr);
            vorbis_bitrate_addblock(&block_);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state_, &packet)) ogg_stream_packetin(&stream_, &packet);
        }
        // While sound is coming only pages that are full enough go out; at the end the flush
        // brings out the rest.
        writePages(count > 0 ? ogg_stream_pageout : ogg_stream_flush);
    }

    std::vector<uint8_t> file;

private:
    void writePages(int (*next)(ogg_stream_state*, ogg_page*)) {
        ogg_page page;
        while (next(&stream_, &page) != 0) {
            file.insert(file.end(), page.header, page.header + page.header_len);
            file.insert(file.end(), page.body, page.body + page.body_len);
        }
    }

    vorbis_info info_{};
    vorbis_comment comment_{};
    vorbis_dsp_state state_{};
    vorbis_block block_{};
    ogg_stream_state stream_{};
};

} // namespace

std::vector<uint8_t> toVorbis(const Recording& recording) {
    VorbisWriter writer;
    constexpr std::size_t step = 4096;
    const std::vector<float>& samples = recording.samples;
    // 10000 samples go in as 4096, 4096 and 1808. An empty recording skips the loop and still gets
    // its headers and its end.
    for (std::size_t i = 0; i < samples.size(); i += step) {
        writer.write(&samples[i], static_cast<int>(std::min(step, samples.size() - i)));
    }
    writer.write(nullptr, 0);
    // A member is not moved by a plain return, so without std::move the whole file would be
    // copied.
    return std::move(writer.file);
}

} // namespace game
