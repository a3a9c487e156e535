/*
 * Packs and unpacks raw LZMA data from stream to stream, with buffers of a fixed size however long
 * the data are. Both directions prepare options and a coder, then share `run`, which feeds the
 * coder and writes what comes out. The unpacked size goes into the options through setSize either
 * way.
 */
#include "engine/assets/Lzma.h"

#include <lzma.h>

#include <algorithm>
#include <cstdlib>
#include <istream>
#include <memory>
#include <ostream>
#include <vector>

#include "core/generic/Exception.h"

namespace game::Lzma {

namespace {

constexpr std::size_t bufferSize = 256 * 1024;
constexpr uint32_t maxDictionary = 64 << 20;

struct Stream : lzma_stream {
    Stream() : lzma_stream(LZMA_STREAM_INIT) {}
    // Frees the coder also when `run` throws.
    ~Stream() { lzma_end(this); }
};

// The format is told beforehand how much comes out, in place of an end mark.
void setSize(lzma_options_lzma& options, uint64_t size) {
    options.ext_flags = 0;
    options.ext_size_low = static_cast<uint32_t>(size);
    options.ext_size_high = static_cast<uint32_t>(size >> 32);
}

void check(lzma_ret result) {
    if (result == LZMA_DATA_ERROR || result == LZMA_BUF_ERROR || result == LZMA_FORMAT_ERROR ||
        result == LZMA_OPTIONS_ERROR) {
        throw FormatException("The compressed data are damaged");
    }
    if (result != LZMA_OK) throw Exception("The data cannot be compressed or unpacked");
}

void run(Stream& stream, std::istream& from, uint64_t left, std::ostream& to) {
    std::vector<uint8_t> in(bufferSize), out(bufferSize);
    for (lzma_ret result = LZMA_OK; result != LZMA_STREAM_END;) {
        // The coder reads straight from `in`, so the buffer is refilled only when all of it is
        // used up.
        if (stream.avail_in == 0 && left > 0) {
            const std::size_t count = std::min<uint64_t>(left, in.size());
            if (!from.read(reinterpret_cast<char*>(in.data()), static_cast<std::streamsize>(count))) {
                throw EndOfStreamException();
            }
            stream.next_in = in.data();
            stream.avail_in = count;
            left -= count;
        }
        stream.next_out = out.data();
        stream.avail_out = out.size();
        // Once the last piece is handed over, each further call has to say LZMA_FINISH, until the
        // coder reports its end.
        result = lzma_code(&stream, left == 0 ? LZMA_FINISH : LZMA_RUN);
        // The end is a result of its own, not LZMA_OK, and `check` would throw for it.
        if (result != LZMA_STREAM_END) check(result);
        to.write(reinterpret_cast<const char*>(out.data()),
                 static_cast<std::streamsize>(out.size() - stream.avail_out));
        if (!to) throw Exception("The file cannot be written");
    }
}

} // namespace

uint64_t compress(std::istream& from, uint64_t size, std::ostream& to) {
    lzma_options_lzma options;
    lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
    // Size, lc, lp and pb must agree with `properties` in the header: (2 * 5 + 0) * 9 + 3 is 93,
    // or 0x5D. The other options guide only the search for matches, and a reader need not know
    // them.
    options.dict_size = 2 << 20;
    options.lc = 3;
    options.lp = 0;
    options.pb = 2;
    options.nice_len = 32;
    options.mf = LZMA_MF_BT4;
    setSize(options, size);
    const lzma_filter filters[] = {{LZMA_FILTER_LZMA1EXT, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
    Stream stream;
    check(lzma_raw_encoder(&stream, filters));
    run(stream, from, size, to);
    return stream.total_out;
}

void decompress(const Properties& properties, std::istream& from, uint64_t packedSize, std::ostream& to,
                uint64_t size) {
    lzma_filter filters[] = {{LZMA_FILTER_LZMA1EXT, nullptr}, {LZMA_VLI_UNKNOWN, nullptr}};
    check(lzma_properties_decode(filters, nullptr, properties.data(), properties.size()));
    // The decoding of the properties allocated these options with malloc, so they go back through
    // free.
    const std::unique_ptr<void, void (*)(void*)> owned(filters[0].options, std::free);
    auto& options = *static_cast<lzma_options_lzma*>(filters[0].options);
    // Nothing refers farther back than to the first byte.
    options.dict_size =
        static_cast<uint32_t>(std::min<uint64_t>(options.dict_size, std::max<uint64_t>(size, 4096)));
    // Tested after the cut above: a dictionary of 128 MiB for 1 MiB of data has become 1 MiB and
    // passes.
    if (options.dict_size > maxDictionary) throw FormatException("The dictionary is too large");
    setSize(options, size);
    Stream stream;
    check(lzma_raw_decoder(&stream, filters));
    run(stream, from, packedSize, to);
    if (stream.total_out != size) throw FormatException("The compressed data are damaged");
}

} // namespace game::Lzma
