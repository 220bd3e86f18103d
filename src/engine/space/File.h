#pragma once

#include "engine/Geometry.h"
#include "engine/String.h"

#include <cstring>
#include <type_traits>
#include <vector>

// The file form of models, materials, motions and scenes: numbers and texts one after the other, each count before what it
// counts, and all of it compressed.
namespace engine::file {

class Writer {
public:
    template <class T>
        requires std::is_trivially_copyable_v<T>
    Writer& operator<<(const T& value) {
        mBytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }
    Writer& operator<<(const String& text);
    template <class T>
    Writer& list(const std::vector<T>& all) {
        *this << uint32_t(all.size());
        for (auto& one : all) *this << one;
        return *this;
    }
    // Neighbours that are alike take little room in the file, here and in numbers().
    void wholeNumbers(const std::vector<int>& all);

    // Each number is stored as a 16-bit multiple of a step, which all of them share: 2^finest, or the finest larger power of two
    // with which the largest number still fits. What has been read from a file is written again without a loss.
    void numbers(const std::vector<float>& all, int finest = kAsFineAsFits);
    static constexpr int kAsFineAsFits = -100;  // 2^-100 is too fine for any number, so the largest one decides

    std::string finish(std::string_view begin) const;  // the file, which begins with this line, so that a reader knows it

private:
    std::string mBytes;
};

// After the first thing that doesn't fit, everything reads as nothing.
class Reader {
public:
    Reader(std::string_view bytes, std::string_view begin);
    bool good() const { return mGood; }                    // everything has fitted so far
    bool whole() const { return mGood && mRest.empty(); }  // everything has fitted, and nothing is left
    void check(bool fits) { mGood &= fits; }

    template <class T>
        requires std::is_trivially_copyable_v<T>
    Reader& operator>>(T& value) {
        std::string_view part = take(sizeof value);
        if (mGood) std::memcpy(static_cast<void*>(&value), part.data(), sizeof value);
        return *this;
    }
    Reader& operator>>(String& text);
    template <class T>
    Reader& list(std::vector<T>& all) {
        for (uint32_t left = count(); left && mGood; --left) *this >> all.emplace_back();
        return *this;
    }
    std::vector<float> numbers();
    std::vector<int> wholeNumbers();
    uint32_t count();  // reads how many things follow; more than there are bytes left can't be right

private:
    std::string_view take(size_t size);
    std::string mBytes;
    std::string_view mRest;
    bool mGood = true;
};

}  // namespace engine::file
