/*
 * Answers web requests from a map of replies by path, which a test may change while the server
 * runs. The lookup happens on the server's thread, so the map is used only under the lock.
 */
#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "tests/support/web/TestWebServer.h"

namespace game {

// A web server with some files. It has status 404 for all others.
class TestWebFiles {
public:
    using Reply = TestWebServer::Reply;

    // The path begins with "/".
    void set(const std::string& path, Reply reply) {
        const std::lock_guard lock(lock_);
        files_[path] = std::move(reply);
    }
    void set(const std::string& path, const std::string& text) { set(path, Reply{text}); }
    void clear() {
        const std::lock_guard lock(lock_);
        files_.clear();
    }

    std::string address() const { return server_.address(); }
    // The paths since the last call.
    std::vector<std::string> asked() {
        std::vector<std::string> paths;
        const auto requests = server_.requests();
        // told_ counts the requests already given out: after a call that returned three paths, the
        // next one starts at index 3.
        for (; told_ < requests.size(); ++told_) paths.push_back(requests[told_].path);
        return paths;
    }
    std::vector<TestWebServer::Request> requests() const { return server_.requests(); }

private:
    std::mutex lock_;
    std::map<std::string, Reply> files_;
    std::size_t told_ = 0;
    // Declared last, since its thread uses the lock and the map: it starts after they exist, and
    // is joined before they are destroyed.
    TestWebServer server_{[this](const TestWebServer::Request& request) {
        const std::lock_guard lock(lock_);
        const auto file = files_.find(request.path);
        // The reply is copied under the lock, so a later set or clear does not touch one that is
        // being sent.
        return file == files_.end() ? Reply{.status = 404} : file->second;
    }};
};

} // namespace game
