/*
 * Carries out web requests and downloads with curl. An Exchange holds one request: perform() sets
 * up a handle, curl calls back with headers, body and progress, and carryOut() hands out the
 * reply, with a failure as text in it. A task gets that reply from its background thread through
 * FrameLoop::post, a download through a State shared with its thread, while sendNow() works on the
 * calling thread. Whoever loses interest sets a flag, and the progress callback then ends the
 * transfer.
 */
#include "engine/web/Web.h"

#include <curl/curl.h>

#include <atomic>
#include <fstream>
#include <string_view>
#include <utility>

#include "core/text/HttpUtility.h"
#include "core/text/TextUtil.h"
#include "engine/loop/Background.h"
#include "engine/loop/BackgroundWait.h"

namespace game {

namespace {

using Flag = std::shared_ptr<std::atomic<bool>>;

// One exchange with a server, on the thread that carries it out.
class Exchange {
public:
    WebRequest request;
    std::filesystem::path trusted; // certificates
    // Read when the Exchange is made, so a later change of the setting does not reach a request
    // under way.
    SecurityProtocolType protocol = Web::securityProtocol;
    std::filesystem::path saveAs; // empty: the body is kept in memory
    std::function<void(uint64_t received, uint64_t total)> progressed;
    // Null when nobody can abandon the exchange, as in sendNow().
    Flag abandoned;

    WebReply carryOut();

private:
    using HeaderList = std::unique_ptr<curl_slist, void (*)(curl_slist*)>;

    void perform();
    void cannotWrite();
    void describe(CURL* curl, const HeaderList& headers);
    HeaderList headers() const;
    long tlsVersion() const;

    // What curl calls. An answer that it does not expect ends the exchange.
    static std::size_t onBody(const char* bytes, std::size_t, std::size_t size, Exchange* exchange);
    static std::size_t onHeader(const char* bytes, std::size_t, std::size_t size, Exchange* exchange);
    static int onProgress(Exchange* exchange, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t);

    WebReply reply_;
    std::size_t received_ = 0; // bytes of the body
    std::ofstream file_;
};

using Curl = std::unique_ptr<CURL, void (*)(CURL*)>;

// The connections to the servers, which one handle leaves to the next.
struct Connections {
    // Shares only the pool of connections. No lock functions are set, which curl would need if
    // several threads used one share; newCurl() therefore keeps one for each thread.
    Connections() { curl_share_setopt(share.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT); }
    const std::unique_ptr<CURLSH, CURLSHcode (*)(CURLSH*)> share{curl_share_init(), curl_share_cleanup};
};

// A handle that is used again writes, in some versions of curl, to the headers of its last reply.
Curl newCurl() {
    // A static local is initialized once even if several threads arrive together, and the others
    // wait for it. A failure is remembered, so each later call throws as well.
    static const CURLcode failure = curl_global_init(CURL_GLOBAL_DEFAULT);
    Curl curl(failure ? nullptr : curl_easy_init(), curl_easy_cleanup);
    if (!curl) throw Exception("The web client does not start");
    thread_local const Connections ofThread;
    curl_easy_setopt(curl.get(), CURLOPT_SHARE, ofThread.share.get());
    return curl;
}

WebReply Exchange::carryOut() {
    // Exceptions must not leave the background thread's work; they become the error of the reply.
    // The reply is moved out, so an Exchange serves for one call.
    try {
        perform();
    } catch (const std::exception& e) {
        reply_.error = e.what();
    }
    return std::move(reply_);
}

void Exchange::perform() {
    if (!saveAs.empty()) {
        // An earlier request for this file may not have noticed its end: it keeps the old file.
        std::error_code failure;
        std::filesystem::remove(saveAs, failure);
        // Removing a file that does not exist is no failure, so a first download gets here too.
        if (!failure) file_.open(saveAs, std::ios::binary);
        if (!file_.is_open()) return cannotWrite();
    }
    // Curl does not copy the list. Declared before the handle, it is destroyed after it.
    const HeaderList list = headers();
    const Curl curl = newCurl();
    describe(curl.get(), list);
    const CURLcode failure = curl_easy_perform(curl.get());
    long status = 0;
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    reply_.status = static_cast<int32_t>(status);
    // Closing writes out what is still buffered, so a full disk may show only now; the check of
    // file_ below has to come later. Closing a stream that was never opened also marks it as
    // failed, hence the look at saveAs there.
    file_.close();
    // Comes before curl's own failure, because with CURLOPT_FAILONERROR a 404 is both, and "HTTP
    // 404" says more.
    if (status >= 400) {
        reply_.error = "HTTP " + std::to_string(status);
    } else if (failure) {
        // A callback that stopped the transfer has left the real reason; curl would only say that
        // it was stopped.
        if (reply_.error.empty()) reply_.error = curl_easy_strerror(failure);
    } else if (!saveAs.empty() && !file_) {
        cannotWrite();
    } else if (status == 0) { // a file
        reply_.status = 200;
    }
}

void Exchange::cannotWrite() {
    reply_.error = "Cannot write the file " + saveAs.string();
    reply_.isUnwritten = true;
}

void Exchange::describe(CURL* curl, const HeaderList& headers) {
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L); // several threads do this
    // Folders may have a space in their name.
    curl_easy_setopt(curl, CURLOPT_URL, replaceAll(request.url, " ", "%20").c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https,file");
    const bool isPlain = toLower(request.url).starts_with("http:"); // what began safely stays so
    // A redirection never leads to a local file, and one from https to http ends the exchange with
    // an error.
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, isPlain ? "http,https" : "https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_TCP_KEEPALIVE, 1L);
    // For curl 0 means no limit on the whole transfer; the limits on silence below still hold.
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout));
    // Whatever time it has: a server that neither takes nor sends a byte in so long does not answer any more.
    constexpr long maxSilence = 60; // seconds
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, maxSilence);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, maxSilence);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    if (!saveAs.empty()) curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L); // an error's page is not the file
    // Without a path curl keeps its default certificates.
    if (!trusted.empty()) curl_easy_setopt(curl, CURLOPT_CAINFO, trusted.c_str());
    curl_easy_setopt(curl, CURLOPT_SSLVERSION, tlsVersion());
    if (request.method != "GET") {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        // Curl keeps this pointer without copying the body, so request must stay unchanged until
        // the transfer ends. The size is given apart, so the body may contain zero bytes.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.data());
        // The options above already make it a POST. For PUT, say, this only replaces the word in
        // the request line, and the body goes out the same way.
        if (request.method != "POST") curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Exchange::onBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &Exchange::onHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
    // Progress is off by default, and without it neither the numbers nor the abandoned flag would
    // be looked at.
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &Exchange::onProgress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
}

long Exchange::tlsVersion() const {
    switch (protocol) {
        case SecurityProtocolType::Tls12:
            // The first value is the lowest version and the second the highest, so this is exactly
            // 1.2. The case below sets only a lowest one.
            return long{CURL_SSLVERSION_TLSv1_2} | long{CURL_SSLVERSION_MAX_TLSv1_2};
        case SecurityProtocolType::Tls13:
            return CURL_SSLVERSION_TLSv1_3;
        case SecurityProtocolType::SystemDefault:
            break;
    }
    return CURL_SSLVERSION_DEFAULT;
}

Exchange::HeaderList Exchange::headers() const {
    // Without the first one curl asks the server whether it wants a long body.
    HeaderList list(curl_slist_append(nullptr, "Expect:"), curl_slist_free_all);
    const auto add = [&](const std::string& line) {
        // A line break within a value would begin another header.
        if (line.find_first_of("\r\n") != std::string::npos) throw ArgumentException("A header is one line");
        // Appending returns the head of the same list. release() comes first so that reset() does
        // not free what it is about to keep.
        list.reset(curl_slist_append(list.release(), line.c_str()));
    };
    if (!request.headers.contains("User-Agent")) add(std::string("User-Agent: ") + HttpUtility::UserAgent);
    // Curl takes "Name:" as an order to leave the header out; "Name;" sends it with an empty
    // value.
    for (const auto& [name, value] : request.headers) add(value.empty() ? name + ";" : name + ": " + value);
    return list;
}

std::size_t Exchange::onBody(const char* bytes, std::size_t, std::size_t size, Exchange* exchange) {
    // received_ never exceeds maxReply, so the subtraction cannot wrap around, as a sum could.
    // With 90 of 100 received, 10 more bytes fit and 11 end the exchange. The limit counts for
    // files too.
    if (size > exchange->request.maxReply - exchange->received_) {
        exchange->reply_.error = "The answer is too long";
        return 0;
    }
    exchange->received_ += size;
    if (exchange->file_.is_open()) {
        if (exchange->file_.write(bytes, static_cast<std::streamsize>(size))) return size;
        exchange->cannotWrite();
        return 0;
    }
    exchange->reply_.body.append(bytes, size);
    return size;
}

std::size_t Exchange::onHeader(const char* bytes, std::size_t, std::size_t size, Exchange* exchange) {
    const std::string_view line(bytes, size);
    auto& headers = exchange->reply_.headers;
    // Curl passes one whole header line at a time, without a zero at its end. Only the first colon
    // separates, so an address as the value keeps its own. Names are stored in lower case, and of
    // several equal ones the last stays.
    const std::size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) { // those before were of a redirection
        headers.clear();
    } else if (colon != std::string_view::npos) {
        headers[toLower(line.substr(0, colon))] = trim(line.substr(colon + 1));
    }
    return size;
}

int Exchange::onProgress(Exchange* exchange, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t) {
    if (exchange->progressed) {
        exchange->progressed(static_cast<uint64_t>(received), static_cast<uint64_t>(total));
    }
    // Anything but 0 makes curl stop. It calls this about once a second even when no bytes arrive,
    // so a silent server does not hold up an abandoned exchange for long.
    return exchange->abandoned && *exchange->abandoned;
}

// Tells the other thread when the task ends early.
struct AbandonAtEnd {
    Flag flag = std::make_shared<std::atomic<bool>>(false);
    // Runs at a normal end too, when the exchange is over and nobody reads the flag any more.
    ~AbandonAtEnd() { *flag = true; }
};

Task<WebReply> run(std::shared_ptr<Exchange> exchange) {
    const AbandonAtEnd end;
    exchange->trusted = Web::trustedCertificates;
    exchange->abandoned = end.flag;
    // Shared, because the background thread may still write the reply after the task has been
    // destroyed.
    const auto reply = std::make_shared<WebReply>();
    const Answer<> done;
    // The copies keep the exchange, reply and done alive for the thread. Do not use end in here:
    // the lambda would hold a copy, whose destructor sets the flag too. The reply is complete
    // before done is posted.
    internal::waitInBackground([=] {
        *reply = exchange->carryOut();
        FrameLoop::post([done] { done(); });
    });
    co_await done;
    co_return std::move(*reply);
}

} // namespace

Task<WebReply> Web::get(std::string url) {
    return send({.url = std::move(url)});
}

Task<WebReply> Web::post(std::string url, WebForm form) {
    return send(form.post(std::move(url)));
}

Task<WebReply> Web::send(WebRequest request) {
    auto exchange = std::make_shared<Exchange>();
    exchange->request = std::move(request);
    return run(std::move(exchange));
}

// Blocks its caller until the reply is there. Nothing can abandon it, so only the limits set in
// describe() cut it short.
WebReply Web::sendNow(const WebRequest& request) {
    Exchange exchange;
    exchange.request = request;
    exchange.trusted = trustedCertificates;
    return exchange.carryOut();
}

// --- Downloads ---

struct WebDownload::State {
    std::atomic<uint64_t> received = 0, total = 0; // bytes
    // Set after reply is written. reply itself is not atomic, so it may be read only once this is
    // true.
    std::atomic<bool> done = false;
    WebReply reply;
    const Flag abandoned = std::make_shared<std::atomic<bool>>(false);
};

WebDownload::WebDownload(std::string url, std::filesystem::path file, std::size_t maxSize)
    : state_(std::make_shared<State>()) {
    const auto exchange = std::make_shared<Exchange>();
    exchange->request.url = std::move(url);
    exchange->request.maxReply = maxSize;
    exchange->saveAs = std::move(file);
    exchange->trusted = Web::trustedCertificates;
    exchange->abandoned = state_->abandoned;
    // Holds the State, not the WebDownload, which may be destroyed while the thread still reports.
    // The State knows nothing of the exchange, so the two do not keep each other alive.
    exchange->progressed = [state = state_](uint64_t received, uint64_t total) {
        state->received = received;
        state->total = total;
    };
    // There are few at a time, and the game may need them to go on: they do not queue behind silent servers.
    internal::runInBackground([state = state_, exchange] {
        state->reply = exchange->carryOut();
        state->done = true;
    });
}

WebDownload::~WebDownload() {
    *state_->abandoned = true;
}

float WebDownload::fraction() const {
    // Read once, so that the test and the division see the same number. It is 0 while the length
    // is unknown, and the fraction then stays 0 however much arrives; 512 of 2048 bytes give 0.25.
    const uint64_t total = state_->total;
    return total ? static_cast<float>(static_cast<double>(state_->received) / static_cast<double>(total)) : 0;
}

int64_t WebDownload::received() const {
    return static_cast<int64_t>(state_->received);
}

bool WebDownload::isDone() const {
    return state_->done;
}

const WebReply& WebDownload::reply() const {
    // Call this only after isDone() has returned true; before that the thread may be writing it.
    return state_->reply;
}

} // namespace game
