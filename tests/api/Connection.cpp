/*
 * Tests how a Connection encodes, scrambles and signs form fields, how packed replies are opened,
 * and which protocols it offers when it connects. The first test carries one field string from
 * AddField through Fields to Encrypt, then checks the parts of what would be sent. The last one
 * plays the server itself on a local port and reads the client's first bytes, so it needs no
 * network outside the machine.
 */
#include "api/http/Connection.h"

#include "common/Digest.h"
#include "engine/Settings.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>

using namespace RORUR::Http;

TEST(Connection, encodesScramblesAndSignsItsFields) {
    Settings::Set("http.filler", "abcdefghijkl");
    Settings::Set("http.offset", "3");
    auto c = New<Connection>();
    c->AddField("name", "a b&c");
    c->AddField("x", "é/(~)");
    c->AddField("_tm_", "7");
    // Fields stand in the order they were added. A space becomes a plus, escapes are in lower case
    // hex, é takes two of them for its two UTF-8 bytes, and brackets and tilde stay as they are.
    EXPECT_EQ(c->Fields(), "name=a+b%26c&x=%c3%a9%2f(~)&_tm_=7");
    // An escape cut short at the end, here "%2", is kept as it stands.
    EXPECT_EQ(decodeField("a+b%26c%c3%a9%2"), "a b&cé%2");

    std::string fields = c->Fields();
    std::string sent = Connection::Encrypt(fields, "account0123456");
    // Eight digits of checksum, two characters for each byte of the fields, then a tail of 32. The
    // fields above have 34 bytes, so 8 + 68 + 32 = 108.
    EXPECT_EQ(sent.size(), 8 + 2 * fields.size() + 32);
    EXPECT_EQ(sent.substr(0, 8), digest::toHex(digest::md5(fields)).substr(0, 8));
    // The fields are the same and both accounts have 14 characters, so the tail must depend on
    // what the account says.
    EXPECT_NE(sent.substr(sent.size() - 32), Connection::Encrypt(fields, "another0123456").substr(sent.size() - 32));
}

TEST(Connection, unpacksOnlyWholeGzipData) {
    std::string packed = digest::fromBase64("H4sIAAAAAAAAA8tIzcnJBwCGphA2BQAAAA==");
    EXPECT_EQ(digest::toHex(digest::md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(digest::fromBase64("===="), "");
    EXPECT_EQ(unpackGzip(packed), "hello");
    // Gzip ends with four bytes of checksum and four of length. Cutting six leaves the compressed
    // data whole but not this ending, which must be enough to refuse it.
    EXPECT_FALSE(unpackGzip(packed.substr(0, packed.size() - 6)));
    // The two bytes that open gzip data are right here, but what follows is no valid header.
    EXPECT_FALSE(unpackGzip("\x1F\x8Bnonsense"));
}

// One of HTTP/2 is used again after a request got no answer, also when it is dead.
TEST(Connection, offersNoHttp2) {
    int door = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // The port is left at zero, so the system picks a free one; getsockname then tells which, for
    // the address of the request.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    ASSERT_TRUE(!bind(door, any, size) && !listen(door, 1) && !getsockname(door, any, &size));
    auto c = New<Connection>();
    // Request must come back without an answer, since this same thread accepts the connection
    // afterwards.
    c->Request("https://127.0.0.1:" + std::to_string(ntohs(address.sin_port)), true);
    std::string hello(4096, 0);
    // The first thing a TLS client sends is its hello, in which the protocols it offers are
    // readable without any key.
    hello.resize(size_t(recv(accept(door, nullptr, nullptr), hello.data(), hello.size(), 0)));
    EXPECT_NE(hello.find("http/1.1"), hello.npos);
    // In that list a length byte precedes each name, so HTTP/2 would show as a 2 followed by "h2".
    EXPECT_EQ(hello.find("\2h2"), hello.npos);
    c->Release();
}
