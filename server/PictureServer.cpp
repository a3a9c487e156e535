/*
 * Speaks just enough HTTP on the loopback address to take and give PNG pictures by number. Once a
 * frame serve accepts connections, read gathers what has arrived in `asked`, answer turns a
 * complete request into `reply`, and serve sends that, over several frames if need be. The sockets
 * do not block, so a slow client does not hold up the frame. A connection gets one reply and is
 * then dropped. A POST fills an entry that must already exist in `pictures`, and a GET reads it.
 */
#include "server/PictureServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>

#include <cerrno>
#include <span>
#include <system_error>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/assets/ForeignPicture.h"
#include "engine/loop/FrameLoop.h"
#include "server/subjects/Pictures.h"

namespace game {
namespace {

constexpr std::string_view path = "/api/image", lineEnd = "\r\n", headEnd = "\r\n\r\n";
// The 16 KiB above the largest file leave room for the head and the form data around the picture.
constexpr std::size_t longestRequest = PictureServer::largestFile + 16 * 1024, mostClients = 50;
constexpr double patience = 10; // seconds for a request and its reply

// What stands between two texts, empty without them.
std::string_view between(std::string_view text, std::string_view begin, std::string_view end) {
    const std::size_t from = text.find(begin);
    if (from == text.npos) return {};
    text.remove_prefix(from + begin.size());
    const std::size_t to = text.find(end);
    return to == text.npos ? std::string_view() : text.substr(0, to);
}

// The name has to be given in lower case, as only the one in the request is converted. The first
// match counts.
std::string_view header(std::string_view head, std::string_view name) {
    for (const std::string_view line : split(head, '\n')) {
        const std::size_t colon = line.find(':');
        if (colon != line.npos && toLower(line.substr(0, colon)) == name) return trim(line.substr(colon + 1));
    }
    return {};
}

// The body is appended after formatting, so its bytes stay as they are, also those of a picture.
std::string replyOf(int32_t status, std::string_view type, std::string_view body) {
    return format("HTTP/1.1 {0} -\r\nContent-Type: {1}\r\nContent-Length: {2}\r\nConnection: close\r\n\r\n",
                  status, std::string(type), body.size()) +
           std::string(body);
}

// Size and signature are checked first, so the decoder gets only small files that begin like a
// PNG. Width and height are known only after decoding.
void checkPicture(std::string_view file) {
    constexpr std::string_view png = "\x89PNG\r\n\x1a\n";
    if (file.size() > PictureServer::largestFile || !file.starts_with(png))
        throw FormatException("It is no small PNG file");
    const Picture picture = readForeignPicture({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    if (picture.width() != PictureServer::side || picture.height() != PictureServer::side)
        throw FormatException("The picture has another size");
}

} // namespace

// The handler holds a bare `this`, so it has to go before the object does.
PictureServer::~PictureServer() {
    FrameLoop::readingInput.remove(frameHandler_);
}

void PictureServer::open(GameServer& server, uint16_t port) {
    server_ = &server;
    listening_ = FileDescriptor(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    const int yes = 1;
    setsockopt(listening_.get(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    const sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(listening_.get(), reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0 ||
        listen(listening_.get(), 5) != 0) {
        throw std::system_error(errno, std::generic_category(), "The port for pictures");
    }
    // Opening again replaces the socket but keeps the handler: a second one would serve every
    // client twice a frame.
    if (frameHandler_ == 0) frameHandler_ = FrameLoop::readingInput.add([this] { serve(); });
}

std::string PictureServer::address() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(listening_.get(), reinterpret_cast<sockaddr*>(&address), &size);
    return format("http://127.0.0.1:{0}{1}", ntohs(address.sin_port), std::string(path));
}

// --- Once a frame ---

void PictureServer::serve() {
    // Above this number new connections stay in the system's queue until a client has left.
    while (clients_.size() < mostClients) {
        FileDescriptor socket(accept4(listening_.get(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (socket.get() < 0) break;
        clients_.push_back(std::make_unique<Client>());
        clients_.back()->socket = std::move(socket);
        clients_.back()->since = FrameLoop::realTime();
    }
    for (const auto& client : clients_) {
        // When the client has closed its side, read sets isOver, but that counts only at the end
        // of serve. A request that came completely before is still answered.
        read(*client);
        if (!client->isAnswered) answer(*client);
        // MSG_NOSIGNAL turns a write to a closed connection into an error, where SIGPIPE could end
        // the whole process.
        const ssize_t sent = client->reply.empty() ? 0
                                                   : send(client->socket.get(), client->reply.data(),
                                                          client->reply.size(), MSG_NOSIGNAL);
        if (sent > 0) client->reply.erase(0, static_cast<std::size_t>(sent));
        // EAGAIN only means that the socket is full for now. The rest of the reply waits for the
        // next frame.
        if (sent < 0 && errno != EAGAIN) client->isOver = true;
        if (client->isAnswered && client->reply.empty()) client->isOver = true;
        // Counted from the accept, so sending a byte now and then does not prolong it.
        if (FrameLoop::realTime() > client->since + patience) client->isOver = true;
    }
    std::erase_if(clients_, [](const auto& client) { return client->isOver; });
}

void PictureServer::read(Client& client) const {
    char bytes[16 * 1024];
    while (client.asked.size() <= longestRequest) {
        const ssize_t count = recv(client.socket.get(), bytes, sizeof bytes, 0);
        // Usually nothing more is there yet. After a real error the client goes too, by a failing
        // send or when its time is up.
        if (count < 0) return;
        if (count == 0) {
            client.isOver = true;
            return;
        }
        client.asked.append(bytes, static_cast<std::size_t>(count));
    }
}

// As soon as the whole request is there.
void PictureServer::answer(Client& client) const {
    const std::string_view asked = client.asked;
    const std::size_t length = asked.find(headEnd);
    if (length == asked.npos && asked.size() <= longestRequest) return;
    try {
        if (length == asked.npos) throw FormatException("It does not end");
        const std::string_view head = asked.substr(0, length), body = asked.substr(length + headEnd.size());
        const std::string_view size = header(head, "content-length");
        const auto expected = size.empty() ? 0 : parse<uint32_t>(size);
        if (expected > longestRequest) throw FormatException("It is too long");
        // Leaves isAnswered false, so the request is looked at afresh in the next frame, when more
        // may have arrived.
        if (body.size() < expected) return;
        if (head.starts_with("POST ")) {
            post(head, body.substr(0, expected));
            client.reply = replyOf(200, "text/plain", "OK");
        } else {
            client.reply = replyOf(200, "image/png", get(between(head, "GET ", " ")));
        }
    } catch (const std::exception& e) {
        client.reply = replyOf(400, "text/plain", e.what());
    }
    client.isAnswered = true;
}

// A number takes one picture, and only after somebody has got it.
void PictureServer::post(std::string_view head, std::string_view body) const {
    // The added semicolon gives the last parameter an end as well: from "multipart/form-data;
    // boundary=abc" between finds "abc", and without it nothing.
    const std::string type = std::string(header(head, "content-type")) + ";";
    const std::string_view boundary = between(type, "boundary=", ";");
    const auto uid = parse<uint64_t>(between(body, "filename=\"", "\""));
    // The file begins behind the first empty line of the body and ends before the line with the
    // boundary. If that is missing, the text is empty and checkPicture refuses it.
    const std::string_view file = between(body, headEnd, std::string(lineEnd) + "--" + std::string(boundary));
    SentPicture* const picture = pictures.of(*server_).find(uid);
    if (boundary.empty() || !picture || !picture->file.empty()) throw FormatException("Nobody awaits it");
    // Checked before it is stored, so after a bad file the number is still free for another try.
    checkPicture(file);
    picture->file = std::vector<uint8_t>(file.begin(), file.end());
}

std::string PictureServer::get(std::string_view asked) const {
    uint64_t uid = 0;
    // Skips one character behind the path: "/api/image/42" gives 42. The comparison of sizes
    // protects substr, which throws when it starts behind the end.
    const bool isNumber =
        asked.starts_with(path) && asked.size() > path.size() && tryParse(asked.substr(path.size() + 1), uid);
    const SentPicture* const picture = isNumber ? pictures.of(*server_).find(uid) : nullptr;
    if (!picture || picture->file.empty()) throw FormatException("There is no such picture");
    return std::string(picture->file.begin(), picture->file.end());
}

} // namespace game
