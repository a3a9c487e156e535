/*
 * Stands in for the platform's web server by serving canned JSON from a `TestWebFiles`. While an
 * object lives, the client's platform requests are pointed at it through a static address, so only
 * one should live at a time. `answer` sets what a path gives, and `asked` tells what the client
 * has sent.
 */
#pragma once

#include "client/net/web/WebPlatform.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {

// A small platform server: it knows nobody and lets everybody in, until a test gives other answers:
//
//     platform.answer("Account/CheckValid", R"({"resultCode": 0, "userNid": "55"})");
class TestPlatform {
public:
    TestPlatform() {
        answer("Account/CheckValid", R"({"resultCode": 0, "userNid": null})");
        answer("Account/Check", R"({"resultCode": 0, "userNid": "77", "userOtp": 5})");
        answer("Account/Withdrawal", R"({"resultCode": 0, "userNid": "77"})");
        WebPlatform::Request::platformServerAddr = address();
    }
    ~TestPlatform() { WebPlatform::Request::platformServerAddr.clear(); }

    std::string address() const { return files_.address() + "/"; }
    void answer(const std::string& path, TestWebFiles::Reply reply) {
        files_.set("/BrekPlatform/" + path, reply);
    }
    void answer(const std::string& path, const std::string& json) { answer(path, TestWebFiles::Reply{json}); }

    // Since the last call: "Account/Check realAccount=1&accountType=1...".
    std::vector<std::string> asked() {
        std::vector<std::string> asked;
        const auto requests = files_.requests();
        // `told_` outlives the call: after two requests it is 2, so the next call begins with the
        // third, and gives an empty list if none came.
        for (; told_ < requests.size(); ++told_) {
            const auto& [method, path, headers, body] = requests[told_];
            // Cuts the prefix that `answer` puts on: "/BrekPlatform/Account/Check" becomes
            // "Account/Check", followed by a space and the body.
            asked.push_back(path.substr(std::string_view("/BrekPlatform/").size()) + " " + body);
        }
        return asked;
    }

private:
    TestWebFiles files_;
    std::size_t told_ = 0;
};

} // namespace game
