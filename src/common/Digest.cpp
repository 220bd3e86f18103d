/*
 * Wraps the digests and Base64 of OpenSSL and the CRC-32 of zlib, and converts bytes to and from
 * hexadecimal. Decoded bytes travel in a std::string and may contain zeros, so go by its size.
 * Both decoders answer refused input with an empty string, which is also their answer to empty
 * input.
 */
#include "common/Digest.h"

#include "engine/Format.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace digest {
namespace {

// N must be the digest length of `kind`, because the library writes that many bytes into the
// array.
template <size_t N>
std::array<uint8_t, N> sum(const EVP_MD* kind, std::string_view bytes) {
    std::array<uint8_t, N> result{};
    EVP_Digest(bytes.data(), bytes.size(), result.data(), nullptr, kind, nullptr);
    return result;
}

}  // namespace

std::array<uint8_t, 16> md5(std::string_view bytes) { return sum<16>(EVP_md5(), bytes); }
std::array<uint8_t, 20> sha1(std::string_view bytes) { return sum<20>(EVP_sha1(), bytes); }
std::array<uint8_t, 32> sha256(std::string_view bytes) { return sum<32>(EVP_sha256(), bytes); }

// Data can be summed in parts: pass the sum of the first part as `before` for the second.
uint32_t crc32(std::string_view bytes, uint32_t before) {
    return uint32_t(::crc32_z(before, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string toHex(const uint8_t* bytes, size_t count) {
    static constexpr char kDigits[] = "0123456789abcdef";
    std::string text;
    text.reserve(count * 2);
    for (size_t i = 0; i < count; ++i) {
        text += kDigits[bytes[i] >> 4];
        text += kDigits[bytes[i] & 15];
    }
    return text;
}

std::string fromHex(std::string_view text) {
    if (text.size() % 2) return {};
    std::string bytes;
    for (size_t i = 0; i < text.size(); i += 2) {
        // One unreadable pair discards the whole result.
        auto byte = Format::hexToWhole(text.substr(i, 2));
        if (!byte) return {};
        bytes += char(*byte);
    }
    return bytes;
}

std::string toBase64(std::string_view bytes) {
    // Every 3 bytes begun take 4 characters: 4 bytes need 8, and 1 more for the 0, which resize()
    // cuts off again.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, 0);  // the library writes a 0 behind the text
    int length = EVP_EncodeBlock(
        reinterpret_cast<uint8_t*>(text.data()), reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
    text.resize(size_t(length));
    return text;
}

std::string fromBase64(std::string_view text) {
    // "TQ==" makes room for 3 bytes; its two padding characters are taken off below, which leaves
    // 1.
    std::string bytes(text.size() / 4 * 3, 0);
    int length = EVP_DecodeBlock(
        reinterpret_cast<uint8_t*>(bytes.data()), reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
    if (length < 0) return {};
    // The library counts the padding as bytes.
    for (size_t at = text.size(); at > 0 && text[at - 1] == '='; --at)
        if (length > 0) --length;
    bytes.resize(size_t(length));
    return bytes;
}

}  // namespace digest
