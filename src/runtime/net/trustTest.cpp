#include "runtime/net/HttpRequest.h"
#include "runtime/net/Socket.h"
#include "testing/waitUntil.h"

#include <filesystem>
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

// A server on this machine with a certificate of its own making. It gives everybody the same answer.
class TlsServer {
public:
    static constexpr std::string_view ANSWER = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok";

    explicit TlsServer(const std::string& name)
    {
        certify(name);
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        bind(listener_, reinterpret_cast<sockaddr*>(&place), size);
        listen(listener_, 5);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&place), &size);
        port = ntohs(place.sin_port);
        thread_ = std::thread([this] { serve(); });
    }

    ~TlsServer()
    {
        shutdown(listener_, SHUT_RDWR);
        thread_.join();
        ::close(listener_);
        SSL_CTX_free(context_);
        std::filesystem::remove(certificateFile);
    }

    const std::string certificateFile =
        std::filesystem::temp_directory_path() / ("certificate" + std::to_string(getpid()) + ".pem");
    int port = 0;

private:
    void certify(const std::string& name)
    {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        X509_set_version(certificate, 2);
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* subject = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(
            subject, "O", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Test"), -1, -1, 0);
        X509_set_issuer_name(certificate, subject);
        X509_EXTENSION* names =
            X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, ("DNS:" + name).c_str());
        X509_add_ext(certificate, names, -1);
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(context_, certificate);
        SSL_CTX_use_PrivateKey(context_, key);
        FILE* file = std::fopen(certificateFile.c_str(), "w");
        PEM_write_X509(file, certificate);
        std::fclose(file);
        X509_EXTENSION_free(names);
        X509_free(certificate);
        EVP_PKEY_free(key);
    }

    void serve()
    {
        for (int peer = 0; (peer = accept(listener_, nullptr, nullptr)) >= 0; ::close(peer)) {
            SSL* connection = SSL_new(context_);
            SSL_set_fd(connection, peer);
            char question[1000];
            if (SSL_accept(connection) == 1 && SSL_read(connection, question, sizeof question) > 0)
                SSL_write(connection, ANSWER.data(), int(ANSWER.size()));
            SSL_shutdown(connection);
            SSL_free(connection);
        }
    }

    SSL_CTX* context_ = SSL_CTX_new(TLS_server_method());
    int listener_ = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread_;
};

TEST(TrustTest, goesOnlyToAHostThatProvesItsName)
{
    TlsServer server("localhost");
    const auto talk = [&](const std::string& host) {
        std::string heard;
        const auto socket = make<Socket>(true);
        socket->addEventListener(Socket::DATA, {socket, [&](std::string_view bytes) { heard += bytes; }});
        socket->addEventListener(Socket::FAILED, {socket, [&] { heard = "refused"; }});
        socket->connect(host, server.port);
        socket->write("hello");
        EXPECT_TRUE(waitUntil([&] { return !heard.empty(); }));
        return heard;
    };
    const auto ask = [&](const std::string& host) {
        std::optional<HttpOutcome> outcome;
        make<HttpRequest>("https://" + host + ":" + std::to_string(server.port) + "/")
            ->get(always([&](HttpAnswer& answer) { outcome = answer.outcome; }));
        EXPECT_TRUE(waitUntil([&] { return outcome.has_value(); }));
        return outcome;
    };

    EXPECT_EQ(talk("localhost"), "refused") << "signed by nobody we know";
    EXPECT_EQ(ask("localhost"), HttpOutcome::securityError);
    trustCertificates(server.certificateFile);
    EXPECT_EQ(talk("localhost"), TlsServer::ANSWER);
    EXPECT_EQ(ask("localhost"), HttpOutcome::complete);
    EXPECT_EQ(talk("127.0.0.1"), "refused") << "certified for another name";
    EXPECT_EQ(ask("127.0.0.1"), HttpOutcome::securityError);
    trustCertificates("");
}

}
