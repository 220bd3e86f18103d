#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace digest {

std::array<uint8_t, 16> md5(std::string_view bytes);
std::array<uint8_t, 20> sha1(std::string_view bytes);
std::array<uint8_t, 32> sha256(std::string_view bytes);
uint32_t crc32(std::string_view bytes, uint32_t before = 0);  // `before`: the sum of what comes before these bytes

std::string toHex(const uint8_t* bytes, size_t count);  // lower case
template <size_t N>
std::string toHex(const std::array<uint8_t, N>& bytes) {
    return toHex(bytes.data(), N);
}

inline std::string toHex(std::string_view bytes) { return toHex(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()); }
std::string fromHex(std::string_view text);  // "" when the text isn't hexadecimal

std::string toBase64(std::string_view bytes);
template <size_t N>
std::string toBase64(const std::array<uint8_t, N>& bytes) {
    return toBase64({reinterpret_cast<const char*>(bytes.data()), N});
}
std::string fromBase64(std::string_view text);  // "" when the text isn't Base64

}  // namespace digest
