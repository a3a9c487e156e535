#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "core/text/WebRequest.h"
#include "engine/loop/Task.h"
#include "engine/web/WebForm.h"

namespace game {

struct WebReply {
    int32_t status = 0;                         // 0: no answer came
    std::string error;                          // empty for a whole answer with a status below 400
    std::string body;                           // also of an answer with an error
    std::map<std::string, std::string> headers; // names in lower case
};

// How far a download is. Copies share it.
class WebProgress {
public:
    uint64_t received() const { return bytes_->received; } // bytes
    // From 0 to 1, and 0 as long as the server has not told the size.
    double fraction() const;

private:
    friend class Web;
    struct Bytes {
        std::atomic<uint64_t> received = 0;
        std::atomic<uint64_t> total = 0;
    };
    std::shared_ptr<Bytes> bytes_ = std::make_shared<Bytes>();
};

// Requests to web servers, https://, http:// and, for reading, file://. Any number may be under way; each
// ends with the task that awaits it. Certificates are checked, and nothing leads from https:// to http://.
// Nothing is logged: addresses and bodies hold secrets.
class Web {
public:
    static Task<WebReply> get(std::string url);
    static Task<WebReply> post(std::string url, WebForm form);
    static Task<WebReply> send(WebRequest request);
    // The body goes into the file, which is made anew at the start. What a failure leaves of it is not whole.
    // A longer one than maxSize, in bytes, is a failure.
    static Task<WebReply> download(std::string url, std::filesystem::path file, WebProgress progress,
                                   std::size_t maxSize = 1 << 30);

    // Waits for the answer, and the frame with it.
    static WebReply sendNow(const WebRequest& request);

    // A file of certificates that are trusted in place of the system's. Empty for the system's.
    inline static std::filesystem::path trustedCertificates;
};

} // namespace game
