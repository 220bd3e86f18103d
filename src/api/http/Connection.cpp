/*
 * Turns fields into a request, hands it to a Transfer and reads the outcome back. The fields
 * gather in one encoded string, which Request() scrambles when there is a key, then puts in the
 * body or behind the address. Everything must be set on the transfer before it starts, since
 * another thread then drives it; the main thread learns through the busy flag when the results may
 * be read.
 */
#include "api/http/Connection.h"

#include "api/http/Cookies.h"
#include "api/http/Transfer.h"
#include "common/Digest.h"
#include "engine/Format.h"
#include "engine/Settings.h"

#include <zlib.h>

#include <vector>

namespace RORUR::Http {

namespace {

constexpr size_t kLargestReply = 256 << 20;

// What Encrypt makes begins with a few bytes that decide how the fields are scrambled, and ends with a signature.
constexpr size_t kHead = 4, kSignature = 16;

// libcurl calls this with each part of a reply, and breaks the transfer off when it returns less than `count`. The second argument
// is always 1.
size_t take(char* data, size_t, size_t count, void* into) {
    auto& reply = *static_cast<std::string*>(into);
    if (reply.size() + count > kLargestReply) return 0;
    reply.append(data, count);
    return count;
}

// Scrambles a text, and unscrambles it again.
std::string masked(std::string_view text, std::string_view head) {
    // The 16 bytes of the MD5 repeat along the text. XOR with the same bytes a second time
    // restores it, so one function serves both ways.
    auto mask = digest::md5(head);
    std::string result(text);
    for (size_t i = 0; i < result.size(); ++i) result[i] = char(uint8_t(result[i]) ^ mask[i % mask.size()]);
    return result;
}

bool isPlain(char c) {
    bool isSign = c && std::strchr("()*-._~", c);  // strchr would find a 0 as well, at the end of the text
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || isSign;
}

}  // namespace

std::string encodeField(std::string_view text) {
    std::string encoded;
    // Goes byte by byte: "a b&c" becomes "a+b%26c", and a character of several bytes becomes
    // several escapes.
    for (char c : text) {
        if (c == ' ') encoded += '+';
        else if (isPlain(c)) encoded += c;
        else encoded += "%" + digest::toHex(reinterpret_cast<const uint8_t*>(&c), 1);
    }
    return encoded;
}

std::string decodeField(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        // An escape needs two more characters. At the end of "100%" there are none, so the sign
        // stays as it is.
        auto byte = text[i] == '%' && i + 2 < text.size() ? Format::hexToWhole(text.substr(i + 1, 2)) : std::nullopt;
        if (byte) {
            decoded += char(*byte);
            i += 2;
        } else decoded += text[i] == '+' ? ' ' : text[i];
    }
    return decoded;
}

std::optional<std::string> unpackGzip(std::string_view bytes) {
    constexpr int kWithGzipHeader = 16;
    z_stream stream{};
    if (inflateInit2(&stream, kWithGzipHeader + MAX_WBITS) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());

    std::string unpacked;
    std::vector<char> buffer(65536);
    int state = Z_OK;
    while (state == Z_OK && unpacked.size() <= kLargestReply) {
        stream.next_out = reinterpret_cast<Bytef*>(buffer.data());
        stream.avail_out = uInt(buffer.size());
        state = inflate(&stream, Z_NO_FLUSH);
        // avail_out is what stayed free, so the last pass adds just its own part: 150000 bytes
        // come as 65536, 65536 and 18928.
        unpacked.append(buffer.data(), buffer.size() - stream.avail_out);
    }

    inflateEnd(&stream);
    // Only the end of the stream proves the data whole. Data cut short leaves the loop with
    // Z_BUF_ERROR, and data past the limit leaves it with Z_OK.
    if (state != Z_STREAM_END) return {};
    return unpacked;
}

void Connection::AddField(std::string_view name, std::string_view data) {
    if (!fields.empty()) fields += '&';
    fields += encodeField(name) + "=" + encodeField(data);
}

std::string Connection::Encrypt(std::string_view fields, std::string_view key) {
    auto sum = digest::md5(fields);
    // Taken from the fields themselves, not at random, so encrypting the same fields again gives
    // the same text to compare.
    std::string head(reinterpret_cast<const char*>(sum.data()), kHead);

    String filler = Settings::Get("http.filler");
    String suffix = Settings::Get("http.suffix");
    auto offset = size_t(Format::toWhole(Settings::Get("http.offset")).value_or(0));
    // Only a few letters of the key go into the signature.
    constexpr size_t kKeyLetters = 7;
    std::string longKey = std::string(key) + std::string(filler);  // a short key alone may have too few
    // With offset 2, key "abcdef" and filler "xyz", the part is "cdefxyz". An offset past the end
    // gives an empty part, where substr() alone would throw.
    std::string keyPart = longKey.substr(std::min(offset, longKey.size()), kKeyLetters);
    std::string signing = std::string(fields) + keyPart + std::string(suffix);

    // In bytes: 4 of head, the scrambled fields, 16 of signature. Fields of 10 bytes thus become
    // 60 hex digits.
    return digest::toHex(head) + digest::toHex(masked(fields, head)) + digest::toHex(digest::md5(signing));
}

std::string Connection::Decrypt(std::string_view text) {
    std::string bytes = digest::fromHex(text);
    // With fewer than these 20 bytes, the subtraction below would wrap around.
    if (bytes.size() < kHead + kSignature) return "";
    std::string_view scrambled = std::string_view(bytes).substr(kHead, bytes.size() - kHead - kSignature);
    return masked(scrambled, bytes.substr(0, kHead));
}

void Connection::Request(const String& address, bool keepAlive) {
    url = std::string(address.replace("http:", "https:"));  // nothing goes out in the clear
    std::string parameter = fields.empty() || EncryptKey.empty() ? fields : "param=" + Encrypt(fields, EncryptKey);
    transfer = std::make_shared<Transfer>();
    setUp(keepAlive);

    bool isInBody = IsPostMethod && !parameter.empty();
    bool isInUrl = !IsPostMethod && !parameter.empty();
    if (isInBody) {
        transfer->body = std::move(parameter);
        // libcurl keeps only the pointer, so the text has to live in the transfer, as long as the
        // handle does.
        curl_easy_setopt(transfer->curl, CURLOPT_POSTFIELDS, transfer->body.c_str());
        curl_easy_setopt(transfer->curl, CURLOPT_POSTFIELDSIZE, long(transfer->body.size()));
    }
    transfer->setUrl(isInUrl ? url + "?" + parameter : url);
    Transfer::start(transfer);
}

void Connection::setUp(bool keepAlive) {
    CURL* curl = transfer->curl;
    long isUnshared = keepAlive ? 0 : 1;
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, isUnshared);
    curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, isUnshared);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer->reply);
    if (!UserAgent.empty()) curl_easy_setopt(curl, CURLOPT_USERAGENT, UserAgent.c_str());
    transfer->addHeader("Accept-Encoding: gzip");
    if (!keepAlive) transfer->addHeader("Connection: close");
    if (std::string cookies = cookies::headerFor(url); !cookies.empty()) transfer->addHeader(cookies);
}

void Connection::Release() {
    // The carrier thread holds a reference of its own, so the transfer may outlive this one until
    // that thread lets go of it.
    if (transfer) Transfer::cancel(*transfer);
    transfer = nullptr;
}

// Pairs with the release store in Transfer::finish(): whoever sees false here also sees the
// finished reply and trouble.
bool Connection::IsBusy() const { return transfer && transfer->busy.load(std::memory_order_acquire); }
bool Connection::IsError() const { return !transfer || transfer->trouble; }
const char* Connection::Trouble() const { return transfer && transfer->trouble ? transfer->trouble : ""; }
const std::string& Connection::Bytes() const { return transfer->reply; }
void Connection::ClearCookie() { cookies::clear(); }

}  // namespace RORUR::Http
