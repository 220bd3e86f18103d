#include "engine/space/File.h"

#include <zlib.h>
#include <algorithm>
#include <cmath>

namespace engine::file {

constexpr uint32_t kMost = 1'000'000;    // things in one list
constexpr uint32_t kLargest = 64 << 20;  // bytes of a file when it is unpacked
constexpr float kLargestWhole = 32767;   // that 16 bits hold
constexpr int kBytesOfStep = 3;          // enough for 16-bit numbers, and for the indices of any mesh

// Lists are written as the steps from each number to the next, which are mostly small. A small step down would begin with ones,
// which take more room than zeros. So its bits are flipped, and the lowest bit of the code says that they are.
static uint32_t codeOf(uint32_t step) {
    bool isDown = step >> 31;
    return (isDown ? ~step : step) << 1 | uint32_t(isDown);
}

static uint32_t stepOf(uint32_t code) {
    bool isDown = code & 1;
    uint32_t bits = code >> 1;
    return isDown ? ~bits : bits;
}

Writer& Writer::operator<<(const String& text) {
    *this << uint32_t(text.size());
    mBytes += text.view();
    return *this;
}

void Writer::numbers(const std::vector<float>& all, int finest) {
    float largest = 0;
    for (float number : all) largest = std::max(largest, std::fabs(number));

    int power = 0;  // the numbers are stored as multiples of 2^power
    if (largest > 0) {
        int least = int(std::ceil(std::log2(largest / kLargestWhole)));  // with a smaller power, the largest number doesn't fit
        power = std::max(finest, least);
    }
    *this << int8_t(power);

    std::vector<int> whole;
    for (float number : all) whole.push_back(int(std::lround(std::ldexp(number, -power))));
    wholeNumbers(whole);
}

// First come the lowest bytes of all steps, then the middle ones, then the highest, which are nearly all 0: long rows of zeros take
// little room once they are compressed.
void Writer::wholeNumbers(const std::vector<int>& all) {
    *this << uint32_t(all.size());
    for (int byte = 0; byte < kBytesOfStep; ++byte) {
        uint32_t before = 0;
        for (int number : all) {
            uint32_t code = codeOf(uint32_t(number) - before);
            *this << uint8_t(code >> byte * 8);
            before = uint32_t(number);
        }
    }
}

std::string Writer::finish(std::string_view begin) const {
    uLongf size = compressBound(mBytes.size());
    std::string packed(size, 0);
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(mBytes.data()), mBytes.size(),
        Z_DEFAULT_COMPRESSION);
    packed.resize(size);
    auto full = uint32_t(mBytes.size());
    return std::string(begin) + std::string(reinterpret_cast<const char*>(&full), sizeof full) + packed;
}

Reader::Reader(std::string_view bytes, std::string_view begin) {
    uint32_t full = 0;  // how many bytes it has when it is unpacked
    mGood = bytes.starts_with(begin) && bytes.size() >= begin.size() + sizeof full;
    if (!mGood) return;
    bytes.remove_prefix(begin.size());
    std::memcpy(&full, bytes.data(), sizeof full);
    bytes.remove_prefix(sizeof full);
    check(full <= kLargest);
    if (!mGood) return;

    mBytes.resize(full);
    uLongf size = full;
    int result =
        uncompress(reinterpret_cast<Bytef*>(mBytes.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    check(result == Z_OK && size == full);
    mRest = mBytes;
}

std::string_view Reader::take(size_t size) {
    check(size <= mRest.size());
    if (!mGood) return "";
    std::string_view part = mRest.substr(0, size);
    mRest.remove_prefix(size);
    return part;
}

Reader& Reader::operator>>(String& text) {
    uint32_t size = 0;
    *this >> size;
    text = take(size);
    return *this;
}

std::vector<float> Reader::numbers() {
    int8_t power = 0;
    *this >> power;
    std::vector<float> all;
    for (int number : wholeNumbers()) all.push_back(std::ldexp(float(number), power));
    return all;
}

std::vector<int> Reader::wholeNumbers() {
    uint32_t size = count();
    std::string_view bytes = take(size_t(size) * kBytesOfStep);
    std::vector<int> all;
    uint32_t number = 0;
    for (size_t i = 0; mGood && i < size; ++i) {
        uint32_t code = 0;
        for (size_t byte = 0; byte < kBytesOfStep; ++byte) code |= uint32_t(uint8_t(bytes[size * byte + i])) << byte * 8;
        number += stepOf(code);
        all.push_back(int(number));
    }
    return all;
}

uint32_t Reader::count() {
    uint32_t size = 0;
    *this >> size;
    check(size <= kMost && size <= mRest.size());
    return mGood ? size : 0;
}

}  // namespace engine::file
