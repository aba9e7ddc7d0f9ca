#include "runtime/net/HttpRequest.h"
#include "runtime/net/Socket.h"
#include "testing/TlsServer.h"
#include "testing/waitUntil.h"

namespace {

TEST(TrustTest, verifiesCertificateAndHostName)
{
    TlsServer server("localhost");
    const auto talk = [&](const std::string& host) {
        std::string events;
        const auto socket = make<Socket>(true);
        socket->addEventListener(Socket::DATA, {socket, [&](std::string_view bytes) { events += bytes; }});
        socket->addEventListener(Socket::FAILED, {socket, [&] { events = "refused"; }});
        socket->connect(host, server.port);
        socket->write("hello");
        EXPECT_TRUE(waitUntil([&] { return !events.empty(); }));
        return events;
    };
    const auto ask = [&](const std::string& host) {
        std::optional<HttpOutcome> outcome;
        make<HttpRequest>("https://" + host + ":" + std::to_string(server.port) + "/")
            ->get(always([&](HttpAnswer& answer) { outcome = answer.outcome; }));
        EXPECT_TRUE(waitUntil([&] { return outcome.has_value(); }));
        return outcome;
    };

    EXPECT_EQ(talk("localhost"), "refused") << "the issuer is not trusted";
    EXPECT_EQ(ask("localhost"), HttpOutcome::securityError);
    trustCertificates(server.certificateFile);
    EXPECT_EQ(talk("localhost"), server.answer);
    EXPECT_EQ(ask("localhost"), HttpOutcome::complete);
    EXPECT_EQ(talk("127.0.0.1"), "refused") << "the certificate is for another name";
    EXPECT_EQ(ask("127.0.0.1"), HttpOutcome::securityError);
    trustCertificates("");
}

}
