/*
 * Reads PNG and JPEG files into RGBA pictures, writes them again, and samples, cuts and scales the
 * pixels. Rows lie from the bottom up, 4 bytes a pixel, so both codecs are told to turn the rows
 * over. Both ways of reading go through readFile, which chooses the format by the first bytes;
 * they differ in the longest side they allow. Each reader checks the size in the file's header
 * before it allocates the pixels.
 */
#include "engine/assets/Picture.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <string>

#include "core/generic/Exception.h"
#include "engine/assets/ForeignPicture.h"

namespace game {

namespace {

// Both formats need at least a byte for so many pixels, but for pictures of a few plain colours.
constexpr std::size_t mostPixelsOfByte = 1024;
constexpr std::size_t alwaysFine = 1024 * 1024; // pixels

struct Limits {
    int32_t side;         // in pixels
    std::size_t fileSize; // in bytes
};

void checkSize(int64_t width, int64_t height, const Limits& limits) {
    if (width < 1 || height < 1 || width > limits.side || height > limits.side) {
        throw FormatException("The picture has " + std::to_string(width) + " x " + std::to_string(height) +
                              " pixels");
    }
    // The sides are 64 bits wide and already limited here, so the product cannot overflow.
    const auto pixels = static_cast<std::size_t>(width * height);
    // 4096 x 4096 pixels need a file of at least 16384 bytes, while 1000 x 1000 pass with any.
    // This keeps a tiny file from claiming a lot of memory.
    if (pixels > alwaysFine && pixels / mostPixelsOfByte > limits.fileSize) {
        throw FormatException("The picture is larger than its file can account for");
    }
}

// Frees what the reader of PNG files keeps.
struct PngImage : png_image {
    // libpng wants the structure zeroed, with the version set, before its first call.
    PngImage() : png_image{} { version = PNG_IMAGE_VERSION; }
    ~PngImage() { png_image_free(this); }
    void check(int done) const {
        if (!done) throw FormatException(message);
    }
};

struct EndJpeg {
    void operator()(void* codec) const { tjDestroy(codec); }
};
using Jpeg = std::unique_ptr<void, EndJpeg>;

void check(const Jpeg& jpeg, int failure) {
    // After a warning the codec has still made a picture, so only real errors throw.
    if (failure && tjGetErrorCode(jpeg.get()) != TJERR_WARNING)
        throw FormatException(tjGetErrorStr2(jpeg.get()));
}

Picture readPng(std::span<const uint8_t> file, int32_t longestSide) {
    PngImage png;
    png.check(png_image_begin_read_from_memory(&png, file.data(), file.size()));
    checkSize(png.width, png.height, {longestSide, file.size()});
    png.format = PNG_FORMAT_RGBA;
    Picture picture(static_cast<int32_t>(png.width), static_cast<int32_t>(png.height));
    // A negative row length makes libpng store the rows from the bottom up; the pointer passed is
    // still the start of the buffer.
    const int upwards = -4 * picture.width();
    png.check(png_image_finish_read(&png, nullptr, picture.bytes().data(), upwards, nullptr));
    return picture;
}

// The reader of JPEG files paints grey what a cut file lacks. A whole one has an end behind its last pixels.
void checkWhole(std::span<const uint8_t> file) {
    constexpr uint8_t pixels[] = {0xFF, 0xDA}, end[] = {0xFF, 0xD9};
    // The last start of a scan counts: a progressive file has several, and an embedded preview may
    // bring its own end mark before it. Without any scan the range is empty, no end is found, and
    // the file is refused.
    const auto last = std::ranges::find_end(file, pixels);
    if (std::ranges::search(last.begin(), file.end(), std::begin(end), std::end(end)).empty()) {
        throw FormatException("The picture is cut off");
    }
}

Picture readJpeg(std::span<const uint8_t> file, int32_t longestSide) {
    checkWhole(file);
    const Jpeg jpeg(tjInitDecompress());
    int width = 0, height = 0, sampling = 0, colors = 0;
    check(jpeg,
          tjDecompressHeader3(jpeg.get(), file.data(), file.size(), &width, &height, &sampling, &colors));
    checkSize(width, height, {longestSide, file.size()});
    Picture picture(width, height);
    // A pitch of 0 means rows without gaps. TJFLAG_LIMITSCANS refuses files with an excessive
    // number of scans, which would take long to decode.
    check(jpeg, tjDecompress2(jpeg.get(), file.data(), file.size(), picture.bytes().data(), width, 0, height,
                              TJPF_RGBA, TJFLAG_BOTTOMUP | TJFLAG_LIMITSCANS));
    return picture;
}

Picture readFile(std::span<const uint8_t> file, int32_t longestSide) {
    constexpr uint8_t pngSign[] = {0x89, 'P', 'N', 'G'};
    constexpr uint8_t jpegSign[] = {0xFF, 0xD8, 0xFF};
    const auto begins = [&](std::span<const uint8_t> sign) {
        return file.size() > sign.size() && std::ranges::equal(file.first(sign.size()), sign);
    };
    if (begins(pngSign)) return readPng(file, longestSide);
    if (begins(jpegSign)) return readJpeg(file, longestSide);
    throw FormatException("This is neither a PNG nor a JPEG file");
}

uint8_t toByte(float part) {
    // Rounds to the nearest step: 0.5 becomes 127.5 and so 128.
    return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
}

} // namespace

Picture::Picture(int32_t width, int32_t height) : width_(width), height_(height) {
    if (width < 0 || height < 0 || width > maxSide || height > maxSide) {
        throw ArgumentException("A picture cannot have this size");
    }
    // Multiplied as size_t, for 32 bits could overflow. New pixels are all zero, thus transparent
    // black.
    bytes_.resize(4 * static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
}

// --- Files ---

Picture Picture::read(std::span<const uint8_t> file) {
    return readFile(file, maxSide);
}
Picture readForeignPicture(std::span<const uint8_t> file, int32_t longestSide) {
    return readFile(file, longestSide);
}

std::vector<uint8_t> Picture::toPng() const {
    checkNotEmpty();
    PngImage png;
    png.width = static_cast<uint32_t>(width_);
    png.height = static_cast<uint32_t>(height_);
    png.format = PNG_FORMAT_RGBA;
    // An upper bound for the file. Writing replaces it with the true length, to which the buffer
    // is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<uint8_t> file(size);
    png.check(png_image_write_to_memory(&png, file.data(), &size, 0, bytes_.data(), -4 * width_, nullptr));
    file.resize(size);
    return file;
}

std::vector<uint8_t> Picture::toJpeg(int32_t quality) const {
    checkNotEmpty();
    const Jpeg jpeg(tjInitCompress());
    unsigned long size = tjBufSize(width_, height_, TJSAMP_420);
    std::vector<uint8_t> file(size);
    uint8_t* to = file.data();
    // TJFLAG_NOREALLOC keeps the codec from reallocating memory that belongs to the vector; the
    // size from tjBufSize is enough for the worst case. JPEG has no opacity, so that part of the
    // pixels is lost.
    check(jpeg, tjCompress2(jpeg.get(), bytes_.data(), width_, 0, height_, TJPF_RGBA, &to, &size, TJSAMP_420,
                            std::clamp(quality, 1, 100), TJFLAG_BOTTOMUP | TJFLAG_NOREALLOC));
    file.resize(size);
    return file;
}

// --- Pixels ---

void Picture::checkNotEmpty() const {
    if (empty()) throw InvalidOperationException("The picture is empty");
}

std::size_t Picture::place(int32_t x, int32_t y) const {
    // Checks nothing; callers keep to the picture. In one 10 wide, x 3 and y 2 give 4 * (2 * 10 +
    // 3) = 92.
    return 4 * (static_cast<std::size_t>(y) * static_cast<std::size_t>(width_) + static_cast<std::size_t>(x));
}

Color Picture::pixel(int32_t x, int32_t y) const {
    // Without pixels the upper bounds below would be -1, and std::clamp needs one that is not
    // under the lower.
    checkNotEmpty();
    // Places outside give the nearest pixel at the edge, which `sample` relies on.
    const uint8_t* at = &bytes_[place(std::clamp(x, 0, width_ - 1), std::clamp(y, 0, height_ - 1))];
    return {at[0] / 255.0f, at[1] / 255.0f, at[2] / 255.0f, at[3] / 255.0f};
}

void Picture::setPixel(int32_t x, int32_t y, const Color& color) {
    if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
    uint8_t* at = &bytes_[place(x, y)];
    at[0] = toByte(color.r);
    at[1] = toByte(color.g);
    at[2] = toByte(color.b);
    at[3] = toByte(color.a);
}

Color Picture::sample(float x, float y) const {
    x = std::clamp(x, 0.0f, 1.0f) * static_cast<float>(width_) - 0.5f; // a pixel's middle is its place
    y = std::clamp(y, 0.0f, 1.0f) * static_cast<float>(height_) - 0.5f;
    // With a width of 4, x = 0.5 becomes 1.5: pixels 1 and 2 count half each. x = 0 becomes -0.5,
    // and floor gives -1, where a cast alone would give 0 and a negative share.
    const auto left = static_cast<int32_t>(std::floor(x));
    const auto below = static_cast<int32_t>(std::floor(y));
    const auto mix = [](const Color& a, const Color& b, float part) {
        return Color{std::lerp(a.r, b.r, part), std::lerp(a.g, b.g, part), std::lerp(a.b, b.b, part),
                     std::lerp(a.a, b.a, part)};
    };
    const float right = x - static_cast<float>(left);
    return mix(mix(pixel(left, below), pixel(left + 1, below), right),
               mix(pixel(left, below + 1), pixel(left + 1, below + 1), right), y - static_cast<float>(below));
}

// --- Sizes ---

Picture Picture::part(int32_t x, int32_t y, int32_t width, int32_t height) const {
    Picture result(width, height);
    for (int32_t row = 0; row < height; ++row) {
        // The part has to lie within this picture, as rows are copied without a test.
        std::copy_n(&bytes_[place(x, y + row)], 4 * width, &result.bytes_[result.place(0, row)]);
    }
    return result;
}

// Covers left to right - 1 and below to above - 1. Colours are weighted by their opacity: an
// opaque red pixel and a transparent green one give red with opacity 0.5.
Color Picture::mean(int32_t left, int32_t below, int32_t right, int32_t above) const {
    Color sum{0, 0, 0, 0};
    for (int32_t y = below; y < above; ++y) {
        for (int32_t x = left; x < right; ++x) {
            const Color each = pixel(x, y);
            sum = {sum.r + each.r * each.a, sum.g + each.g * each.a, sum.b + each.b * each.a, sum.a + each.a};
        }
    }
    const float count = static_cast<float>(right - left) * static_cast<float>(above - below);
    // The lower bound also avoids 0 / 0 when all pixels are transparent; the result is then
    // transparent black.
    const float opacity = std::max(sum.a, 1e-6f); // what cannot be seen does not colour the others
    return {sum.r / opacity, sum.g / opacity, sum.b / opacity, sum.a / count};
}

Picture Picture::scaled(int32_t width, int32_t height) const {
    checkNotEmpty();
    Picture result(width, height);
    for (int32_t y = 0; y < height; ++y) {
        // Neighbouring ranges meet without a gap: 5 rows made into 2 give 0 to 2 and 2 to 5, the
        // end not included. When enlarging, a range could be empty, so max keeps at least one row
        // in it.
        const int32_t below = y * height_ / height;
        const int32_t above = std::max((y + 1) * height_ / height, below + 1);
        for (int32_t x = 0; x < width; ++x) {
            const int32_t left = x * width_ / width;
            const int32_t right = std::max((x + 1) * width_ / width, left + 1);
            result.setPixel(x, y, mean(left, below, right, above));
        }
    }
    return result;
}

Picture Picture::fitted(int32_t longestSide) const {
    const int32_t side = std::max(width_, height_);
    // Never enlarges: a picture that fits comes back as a copy.
    if (side <= longestSide) return *this;
    // Keeps the proportions, but no side falls to 0: 2000 x 1 with a longest side of 100 becomes
    // 100 x 1.
    return scaled(std::max(width_ * longestSide / side, 1), std::max(height_ * longestSide / side, 1));
}

} // namespace game
