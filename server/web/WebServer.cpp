#include "server/web/WebServer.h"

#include <sys/socket.h>

#include <algorithm>
#include <cerrno>
#include <utility>

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/loop/FrameLoop.h"
#include "server/ListeningSocket.h"
#include "server/Work.h"

namespace game {
namespace {

constexpr std::string_view headEnd = "\r\n\r\n";
constexpr std::size_t longestHead = 16 * 1024, mostClients = 50;
constexpr double patience = 10;    // seconds for a request and its reply
constexpr double mostWork = 0.005; // seconds a frame

std::string replyOf(int32_t status, const WebServer::Reply& reply) {
    return format("HTTP/1.1 {0} -\r\nContent-Type: {1}\r\nContent-Length: {2}\r\nConnection: close\r\n\r\n",
                  status, reply.type, reply.body.size()) +
           reply.body;
}

// Reads what has come of the request so far.
WebServer::Request requestOf(std::string_view asked) {
    const std::size_t length = asked.find(headEnd);
    WebServer::Request request{.isPost = asked.starts_with("POST "), .head = asked.substr(0, length)};
    if (length != asked.npos) request.body = asked.substr(length + headEnd.size());
    const auto words = split(request.head.substr(0, request.head.find('\r')), ' ');
    if (words.size() > 1) request.path = words[1];
    return request;
}

std::size_t bodySize(const WebServer::Request& request) {
    const std::string_view size = request.header("content-length");
    return size.empty() ? 0 : parse<uint32_t>(size);
}

} // namespace

std::string_view WebServer::Request::header(std::string_view name) const {
    for (const std::string_view line : split(head, '\n')) {
        const std::size_t colon = line.find(':');
        if (colon != line.npos && toLower(line.substr(0, colon)) == name) return trim(line.substr(colon + 1));
    }
    return {};
}

WebServer::~WebServer() {
    FrameLoop::readingInput.remove(frameHandler_);
}

void WebServer::open(uint16_t port, std::size_t longestBody, Answer answer) {
    answer_ = std::move(answer);
    longestRequest_ = longestBody + longestHead;
    listening_ = listenOnThisMachine(port);
    if (frameHandler_ == 0) frameHandler_ = FrameLoop::readingInput.add([this] { serve(); });
}

std::string WebServer::address() const {
    return format("http://127.0.0.1:{0}", portOf(listening_));
}

// --- Once a frame ---

// Takes new clients. When there is no room, the client that has been silent longest has to leave. A client
// whose request is there gets its answer first, and further ones wait outside.
void WebServer::welcome() {
    constexpr int mostLeave = 10;                // in a frame: each has time to say what he wants
    std::ptrdiff_t heard = std::ssize(clients_); // the others have just come
    for (int left = 0; left < mostLeave;) {
        const auto end = clients_.begin() + heard;
        const auto idler = std::ranges::min_element(clients_.begin(), end, {}, [](const auto& each) {
            return std::pair(each->isAsking, each->since);
        });
        const bool isFull = clients_.size() == mostClients;
        if (isFull && (idler == end || (*idler)->isAsking)) return;
        FileDescriptor socket(accept4(listening_.get(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (socket.get() < 0) return;
        if (isFull) {
            clients_.erase(idler);
            --heard;
            ++left;
        }
        clients_.push_back(std::make_unique<Client>());
        clients_.back()->socket = std::move(socket);
        clients_.back()->since = FrameLoop::realTime();
    }
}

// Answers short requests first, such as payments, so that nobody can hold them up by sending pictures all the
// time.
void WebServer::serve() {
    welcome();
    worked_ = std::max(worked_ - mostWork, 0.0);
    for (const auto& client : clients_) read(*client);
    std::ranges::stable_sort(clients_, {}, [](const auto& client) { return client->asked.size(); });
    for (const auto& client : clients_) {
        const double begin = Work::now();
        if (!client->isAnswered) answer(*client);
        worked_ += Work::now() - begin;
        const ssize_t sent = client->reply.empty() ? 0
                                                   : send(client->socket.get(), client->reply.data(),
                                                          client->reply.size(), MSG_NOSIGNAL);
        if (sent > 0) client->reply.erase(0, static_cast<std::size_t>(sent));
        if (sent < 0 && errno != EAGAIN) client->isOver = true;
        if (client->isAnswered && client->reply.empty()) client->isOver = true;
        if (FrameLoop::realTime() > client->since + patience) client->isOver = true;
    }
    std::erase_if(clients_, [](const auto& client) { return client->isOver; });
}

void WebServer::read(Client& client) const {
    char bytes[16 * 1024];
    while (client.asked.size() <= longestRequest_) {
        const ssize_t count = recv(client.socket.get(), bytes, sizeof bytes, 0);
        if (count < 0) return;
        if (count == 0) {
            client.isOver = true;
            return;
        }
        client.asked.append(bytes, static_cast<std::size_t>(count));
    }
}

// Whether the whole request has arrived. Throws if it is damaged or too long. Its head is read once, whenever
// the rest comes.
bool WebServer::isWhole(Client& client) const {
    if (client.length == 0) {
        const std::size_t end = client.asked.find(headEnd, client.looked);
        if (std::min(end, client.asked.size()) > longestHead) throw FormatException("Its head is too long");
        client.looked = client.asked.size() - std::min(client.asked.size(), headEnd.size() - 1);
        if (end == client.asked.npos) return false;
        const std::size_t size = bodySize(requestOf(client.asked));
        if (size > longestRequest_) throw FormatException("It is too long");
        client.length = end + headEnd.size() + size;
    }
    return client.asked.size() >= client.length;
}

// Answers as soon as the whole request is there, and there is time for it.
void WebServer::answer(Client& client) const {
    try {
        client.isAsking = client.isAsking || isWhole(client);
        if (!client.isAsking || worked_ >= mostWork) return;
        Request request = requestOf(client.asked);
        request.body = request.body.substr(0, bodySize(request));
        client.reply = replyOf(200, answer_(request));
    } catch (const std::exception& e) {
        client.reply = replyOf(400, {"text/plain", e.what()});
    }
    client.isAnswered = true;
    client.isAsking = false;
}

} // namespace game
