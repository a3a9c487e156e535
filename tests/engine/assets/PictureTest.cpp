/*
 * Sends small pictures with known quarters through PNG and JPEG, scaling and sampling, and
 * compares pixels. Damaged input must end in an Exception from Picture::read, while Texture::load
 * turns a failure into false with a log line and keeps what it had.
 */
#include "engine/assets/Picture.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/text/TextBytes.h"
#include "engine/assets/Texture.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, clear{0, 0, 0, 0};

// Red at the lower left, green at the lower right, blue above, clear at the upper right.
Picture quarters(int32_t side) {
    // The side should be even, otherwise the quarters differ in size.
    Picture picture(side, side);
    for (int32_t y = 0; y < side; ++y) {
        for (int32_t x = 0; x < side; ++x) {
            picture.setPixel(x, y,
                             y < side / 2 ? (x < side / 2 ? red : green) : (x < side / 2 ? blue : clear));
        }
    }
    return picture;
}

TEST(Picture, ComesBackFromItsFile) {
    const Picture picture = quarters(32);
    const Picture png = Picture::read(picture.toPng());
    // PNG loses nothing, so the bytes must be equal, while JPEG is compared with a tolerance, at
    // pixels well inside their quarters. The clear quarter is left out, as JPEG has no alpha.
    EXPECT_TRUE(std::ranges::equal(png.bytes(), picture.bytes()));

    const Picture jpeg = Picture::read(picture.toJpeg(90));
    ASSERT_EQ(jpeg.width(), 32);
    const Color pixel = jpeg.pixel(4, 4);
    EXPECT_NEAR(pixel.r, 1, 0.05);
    EXPECT_NEAR(pixel.g, 0, 0.05);
    EXPECT_NEAR(jpeg.pixel(4, 28).b, 1, 0.05);
    EXPECT_LT(picture.toJpeg(5).size(), picture.toJpeg(90).size());
}

TEST(Picture, RefusesWhatIsDamagedOrTooLarge) {
    const std::vector<uint8_t> png = quarters(300).toPng();
    const std::vector<uint8_t> jpeg = quarters(300).toJpeg(50);
    EXPECT_THROW(Picture::read({}), Exception);
    EXPECT_THROW(Picture::read(std::span(png).first(png.size() / 2)), Exception);
    EXPECT_THROW(Picture::read(std::vector<uint8_t>{'G', 'I', 'F', '8', '9', 'a'}), Exception);

    // A file of 100 bytes that claims to be of 8000 x 8000 pixels, and one with a side that no screen has.
    std::vector<uint8_t> bomb = jpeg;
    const uint8_t frame[] = {0xFF, 0xC0};
    // After the two marker bytes come two of length and one of precision, then height and width
    // with two bytes each, high byte first. So size[0] and size[2] are the high bytes.
    const auto size = std::ranges::search(bomb, frame).begin() + 5;
    ASSERT_LT(size, bomb.end());
    // The low byte of 300 stays at 0x2C, so the sides claimed are 0x1F2C = 7980 and 0xFF2C =
    // 65324.
    for (const uint8_t high : {8000 >> 8, 0xFF}) {
        size[0] = size[2] = high;
        EXPECT_THROW(Picture::read(bomb), Exception);
    }

    // Whatever is damaged, it ends in a picture or an exception.
    for (const auto& file : {png, jpeg}) {
        for (std::size_t i = 0; i < file.size(); i += 7) {
            std::vector<uint8_t> damaged = file;
            damaged[i] ^= 0x55;
            // Either outcome is accepted, but an exception of another type leaves the try block
            // and fails the test.
            try {
                EXPECT_FALSE(Picture::read(damaged).empty());
            } catch (const Exception&) {
            }
        }
    }
}

TEST(Picture, IsScaledAndSampled) {
    const Picture picture = quarters(4);
    const Picture small = picture.scaled(2, 2);
    // Every pixel of the small picture covers four of one colour, so averaging changes nothing.
    EXPECT_TRUE(std::ranges::equal(small.bytes(), quarters(2).bytes()));
    // Three quarters of 255 are 191.25, stored as 191.
    EXPECT_EQ(picture.scaled(1, 1).pixel(0, 0).a, 191 / 255.0f); // a quarter is clear
    EXPECT_TRUE(std::ranges::equal(small.scaled(4, 4).bytes(), picture.bytes()));

    EXPECT_EQ(Picture(200, 100).fitted(96).width(), 96);
    EXPECT_EQ(Picture(200, 100).fitted(96).height(), 48);
    // Fitting only ever shrinks: 200 x 100 becomes 96 x 48, but 20 x 10 stays.
    EXPECT_EQ(Picture(20, 10).fitted(96).width(), 20);

    // In a picture of 2 x 2 the point (0.25, 0.25) is the centre of the first pixel, so nothing is
    // mixed in. At the rim the nearest pixel counts, without wrapping round, and (0.5, 0.25) lies
    // midway between red and green.
    EXPECT_EQ(small.sample(0.25f, 0.25f), red);
    EXPECT_EQ(small.sample(0, 1), blue);
    EXPECT_EQ(small.sample(0.5f, 0.25f), (Color{0.5f, 0.5f, 0}));
}

TEST(Texture, KeepsItsPictureWhenAFileIsNone) {
    Texture texture(quarters(4));
    const LogCapture log;
    const std::string text = "an error page";
    EXPECT_FALSE(texture.load(textBytes(text)));
    EXPECT_EQ(texture.width(), 4);
    EXPECT_EQ(log.lines().size(), 1u);
    // Read after the failed load, so the change below can come only from the one that worked.
    const uint32_t version = texture.version();
    EXPECT_TRUE(texture.load(quarters(96).toPng()));
    EXPECT_EQ(texture.width(), 96);
    EXPECT_NE(texture.version(), version);
}

} // namespace
} // namespace game
