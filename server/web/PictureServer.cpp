/*
 * Serves small square PNG files under one path. A post is matched to an awaited number, then
 * checked, then handed to Pictures; a get looks the number up there. Whatever is refused throws,
 * and the web server turns that into a reply with status 400. The server given to open is kept as
 * a pointer, so it has to outlive the requests.
 */
#include "server/web/PictureServer.h"

#include <zlib.h>

#include <algorithm>
#include <vector>

#include "core/generic/Exception.h"
#include "core/text/NumberText.h"
#include "core/text/TextBytes.h"
#include "engine/assets/ForeignPicture.h"
#include "server/subjects/Pictures.h"

namespace game {
namespace {

constexpr std::string_view path = "/api/image";

// What stands between two texts, empty without them.
std::string_view between(std::string_view text, std::string_view begin, std::string_view end) {
    const std::size_t from = text.find(begin);
    if (from == text.npos) return {};
    text.remove_prefix(from + begin.size());
    const std::size_t to = text.find(end);
    return to == text.npos ? std::string_view() : text.substr(0, to);
}

// Refuses a file that unpacks to more than such a picture has. Texts, profiles and further rows in it could
// keep the whole game waiting.
void checkChunks(std::string_view chunks) {
    // Eight bytes a pixel is the widest PNG format, four channels of 16 bits. The 2 more a row
    // cover the filter bytes, of which an interlaced picture has 180: 96 * 770 = 73920.
    constexpr std::size_t most = PictureServer::side * (8 * PictureServer::side + 2); // bytes, in any format
    std::string packed;
    while (chunks.size() > 8) {
        std::size_t size = 0;
        for (const char byte : chunks.substr(0, 4)) size = size << 8 | static_cast<uint8_t>(byte);
        const std::string_view type = chunks.substr(4, 4);
        if (type == "iCCP" || type == "iTXt" || type == "zTXt")
            throw FormatException("It has more than pixels");
        // The pixels are one zlib stream that may be split over several chunks, so the parts are
        // joined before unpacking.
        if (type == "IDAT") packed += chunks.substr(8, size);
        // A chunk is its length, type, data and checksum, 4 + 4 + size + 4 bytes. The minimum
        // keeps a false length from running past the end.
        chunks.remove_prefix(std::min(chunks.size(), size + 12));
    }
    std::vector<uint8_t> pixels(most);
    uLongf size = most;
    // The buffer is the limit: zlib fails instead of writing beyond it. The unpacked bytes are
    // then dropped.
    if (uncompress(pixels.data(), &size, textBytes(packed).data(), packed.size()) != Z_OK)
        throw FormatException("Its pixels are damaged or too many");
}

void checkPicture(std::string_view file) {
    constexpr std::string_view png = "\x89PNG\r\n\x1a\n";
    if (file.size() > PictureServer::largestFile || !file.starts_with(png))
        throw FormatException("It is no small PNG file");
    // This has to come before the decoder, which would otherwise unpack a file of unknown extent.
    checkChunks(file.substr(png.size()));
    const Picture picture = readForeignPicture(textBytes(file), PictureServer::side);
    if (picture.width() != PictureServer::side || picture.height() != PictureServer::side)
        throw FormatException("The picture has another size");
}

} // namespace

void PictureServer::open(GameServer& server, uint16_t port) {
    server_ = &server;
    web_.open(port, largestFile, [this](const WebServer::Request& request) -> WebServer::Reply {
        if (!request.isPost) return {"image/png", get(request.path)};
        post(request);
        return {"text/plain", "OK"};
    });
}

std::string PictureServer::address() const {
    return web_.address() + std::string(path);
}

// Takes a picture. Its number must have been given to a player before, and takes only one picture.
void PictureServer::post(const WebServer::Request& request) const {
    // The added semicolon ends a boundary that stands last in the header.
    const std::string type = std::string(request.header("content-type")) + ";";
    const std::string_view boundary = between(type, "boundary=", ";");
    const auto uid = parse<uint64_t>(between(request.body, "filename=\"", "\""));
    const std::string_view file = between(request.body, "\r\n\r\n", "\r\n--" + std::string(boundary));
    if (boundary.empty() || !Pictures(*server_).isAwaited(uid)) throw FormatException("Nobody awaits it");
    checkPicture(file);
    Pictures(*server_).put(uid, textBytes(file));
}

std::string PictureServer::get(std::string_view asked) const {
    uint64_t uid = 0;
    // The length check keeps substr within the text when the bare path is asked; "/api/image/42"
    // gives 42.
    const bool isNumber =
        asked.starts_with(path) && asked.size() > path.size() && tryParse(asked.substr(path.size() + 1), uid);
    const auto file = isNumber ? Pictures(*server_).get(uid) : std::vector<uint8_t>();
    if (file.empty()) throw FormatException("There is no such picture");
    return std::string(file.begin(), file.end());
}

} // namespace game
