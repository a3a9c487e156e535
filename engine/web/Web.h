#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "core/generic/Enum.h"
#include "core/text/WebRequest.h"
#include "engine/loop/Task.h"
#include "engine/web/WebForm.h"

namespace game {

struct WebReply {
    int32_t status = 0;                         // 0: no answer came
    std::string error;                          // empty for a whole answer with a status below 400
    bool isUnwritten = false;                   // that is because the file cannot be written
    std::string body;                           // also of an answer with an error
    std::map<std::string, std::string> headers; // names in lower case
};

// The version of TLS that connections use.
GAME_ENUM(SecurityProtocolType, SystemDefault /* what the system allows */, Tls12, Tls13)

// Requests to web servers, https://, http:// and, for reading, file://. Any number may be under way; each
// ends with the task that awaits it. Certificates are checked, and nothing leads from https:// to http://.
// Nothing is logged: addresses and bodies hold secrets.
class Web {
public:
    static Task<WebReply> get(std::string url);
    static Task<WebReply> post(std::string url, WebForm form);
    static Task<WebReply> send(WebRequest request);

    // Waits for the answer, and the frame with it.
    static WebReply sendNow(const WebRequest& request);

    // A file of certificates that are trusted in place of the system's. Empty for the system's.
    inline static std::filesystem::path trustedCertificates;
    inline static SecurityProtocolType securityProtocol = SecurityProtocolType::SystemDefault;
};

// A file that comes from such a server. It begins at once, goes on by itself and ends early with this object.
class WebDownload {
public:
    // The file is made anew at the start. What a failure leaves of it is not whole. A longer one than
    // maxSize, in bytes, is a failure.
    WebDownload(std::string url, std::filesystem::path file, std::size_t maxSize = 1 << 30);
    ~WebDownload();

    // From 0 to 1, and 0 as long as the server has not told the size.
    float fraction() const;
    int64_t received() const; // bytes
    bool isDone() const;
    const WebReply& reply() const; // once it is done; without a body

private:
    struct State;
    std::shared_ptr<State> state_;
};

} // namespace game
