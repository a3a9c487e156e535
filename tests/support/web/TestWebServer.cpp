/*
 * Serves HTTPS to one client after another on a thread of its own, with a certificate made at the
 * start and handed to Web as a file. For each connection, serve accepts the socket, Connection
 * does the TLS handshake over it, and answer reads one request, gets the reply from the callback
 * and sends it in two halves. The list of requests is shared with the test's thread under a lock.
 * An exception ends only the connection at hand.
 */
#include "tests/support/web/TestWebServer.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <csignal>
#include <cstdio>

#include "core/text/TextUtil.h"
#include "engine/web/Web.h"

namespace game {

namespace {

// The deleter is a plain function, so that OpenSSL's objects are released by their own free
// functions.
template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

void check(bool done, const char* what) {
    if (!done) throw std::runtime_error(std::string("The test's web server: ") + what);
}

// Makes a certificate that vouches for itself and for this machine, for a day.
Owned<X509> makeCertificate(EVP_PKEY* key) {
    Owned<X509> certificate(X509_new(), X509_free);
    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    // Valid from an hour ago, so that it already holds when the first client connects.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 24 * 3600);
    X509_set_pubkey(certificate.get(), key);
    X509_NAME* name = X509_get_subject_name(certificate.get());
    const auto* text = reinterpret_cast<const unsigned char*>("test");
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, text, -1, -1, 0);
    // The issuer is the subject itself, which lets a client verify the certificate with the same
    // certificate as its root.
    X509_set_issuer_name(certificate.get(), name);
    // A client that connects to an IP address looks for it in the alternative names; the common
    // name "test" would not match.
    const Owned<X509_EXTENSION> host(
        X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1"), X509_EXTENSION_free);
    X509_add_ext(certificate.get(), host.get(), -1);
    // Signed last, because the signature covers all the fields set above.
    check(X509_sign(certificate.get(), key, EVP_sha256()) != 0, "no certificate");
    return certificate;
}

} // namespace

// --- One client, for one request ---

class TestWebServer::Connection {
public:
    Connection(SSL_CTX* tls, int socket) : tls_(SSL_new(tls), SSL_free) {
        // This does not hand over the socket: freeing the SSL object leaves it open, so it can
        // outlive the Connection.
        SSL_set_fd(tls_.get(), socket);
        check(SSL_accept(tls_.get()) == 1, "the client refused it");
    }

    std::string readTo(std::string_view end) {
        std::string text;
        while (!text.ends_with(end)) text += read(1);
        return text;
    }
    std::string read(std::size_t size) {
        std::string text(size, 0);
        // One call gives at most what a single TLS record holds, so count moves the position on
        // until size is reached.
        for (std::size_t all = 0, count = 0; all < size; all += count) {
            check(SSL_read_ex(tls_.get(), &text[all], size - all, &count) == 1, "the client left");
        }
        return text;
    }
    void write(std::string_view text) {
        std::size_t count = 0;
        // The first half of a body of one byte is empty, as 1 / 2 is 0; there is nothing to send
        // then.
        if (!text.empty())
            check(SSL_write_ex(tls_.get(), text.data(), text.size(), &count) == 1, "the client left");
    }
    // Tells the client that the data ends here, without waiting for its own goodbye.
    void end() { SSL_shutdown(tls_.get()); }
    std::string version() const { return SSL_get_version(tls_.get()); }

private:
    Owned<SSL> tls_;
};

TestWebServer::TestWebServer(std::function<Reply(const Request&)> answer)
    : answer_(std::move(answer)), tls_(SSL_CTX_new(TLS_server_method()), SSL_CTX_free) {
    const Owned<EVP_PKEY> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const Owned<X509> certificate = makeCertificate(key.get());
    check(SSL_CTX_use_certificate(tls_.get(), certificate.get()) == 1, "no certificate");
    check(SSL_CTX_use_PrivateKey(tls_.get(), key.get()) == 1, "no key");

    const std::filesystem::path path = folder_.path / "certificate.pem";
    const std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "w"), std::fclose);
    check(PEM_write_X509(file.get(), certificate.get()) == 1, "no certificate file");
    // The file is closed, and its buffer surely written, when the constructor returns; no client
    // should start before that.
    Web::trustedCertificates = path;
    // Started last, because serve needs the certificate and the key.
    thread_ = std::thread([this] { serve(); });
}

TestWebServer::~TestWebServer() {
    Web::trustedCertificates.clear();
    // Set before stop, so that the thread finds it when accept throws. In the other order it could
    // go round the loop again.
    stopped_ = true;
    server_.stop();
    thread_.join();
}

std::vector<TestWebServer::Request> TestWebServer::requests() const {
    const std::lock_guard lock(lock_);
    return requests_;
}

void TestWebServer::serve() {
    sigset_t pipe; // a client that leaves is no reason to end the test
    sigemptyset(&pipe);
    sigaddset(&pipe, SIGPIPE);
    // OpenSSL writes to the socket without MSG_NOSIGNAL. With the signal blocked on this thread,
    // such a write fails with an error, which check turns into an exception.
    pthread_sigmask(SIG_BLOCK, &pipe, nullptr);

    // Holds the sockets of clients that get no reply, so that their connections stay open until
    // the thread ends.
    std::vector<FileDescriptor> waiting;
    while (!stopped_) {
        try {
            // Without a client this throws after 5 seconds, and the loop looks at stopped_ again.
            server_.accept();
            Connection connection(tls_.get(), server_.socket());
            if (!answer(connection)) waiting.push_back(server_.takeSocket());
        } catch (const std::exception&) {
        } // of this client; the next one may do better
    }
}

bool TestWebServer::answer(Connection& connection) {
    Request request;
    request.headers["tls"] = connection.version();
    const std::string head = connection.readTo("\r\n\r\n");
    const std::vector<std::string_view> lines = split(head, '\n');
    const std::vector<std::string_view> words = split(lines[0], ' ');
    request.method = words.at(0);
    request.path = words.at(1);
    for (const std::string_view line : lines) {
        const std::size_t colon = line.find(':');
        if (colon == std::string_view::npos || line == lines[0]) continue;
        request.headers[toLower(line.substr(0, colon))] = trim(line.substr(colon + 1));
    }
    const auto length = request.headers.find("content-length");
    if (length != request.headers.end()) request.body = connection.read(std::stoul(length->second));

    // Called without the lock, so the callback may itself ask for requests().
    const Reply reply = answer_(request);
    {
        const std::lock_guard lock(lock_);
        // Recorded before anything is sent: a client that has its reply can rely on finding its
        // request in the list.
        requests_.push_back(request);
    }
    if (reply.isMissing) return false;
    connection.write("HTTP/1.1 " + std::to_string(reply.status) + " -\r\n" + reply.headers +
                     "Connection: close\r\nContent-Length: " + std::to_string(reply.body.size()) +
                     "\r\n\r\n");
    const std::string_view body = reply.body;
    // A body of 5 bytes goes out as 2 and then 3, with halfway called between them.
    connection.write(body.substr(0, body.size() / 2));
    if (reply.halfway) reply.halfway();
    // Content-Length has already promised the full size, so the client can tell that a cut body is
    // too short.
    if (!reply.isCut) connection.write(body.substr(body.size() / 2));
    connection.end();
    return true;
}

} // namespace game
