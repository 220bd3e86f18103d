#pragma once

#include "engine/Geometry.h"
#include "engine/String.h"

#include <cstring>
#include <type_traits>
#include <vector>

// The file form of models, materials and motions: numbers and texts one after the other, each count before what it
// counts, and all of it compressed. For those classes only.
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
    // Rounds the numbers to multiples of a power of two: of 2^finest, or of more if they don't fit into 16 bits then. So what was
    // read is written the same. The more each number is like the one before, the less room they take.
    void numbers(const std::vector<float>& all, int finest = -100);
    void wholeNumbers(const std::vector<int>& all);    // take little room in the same way
    std::string finish(std::string_view begin) const;  // the file, which begins with this line, so that a reader knows it

private:
    std::string mBytes;
};

// After the first thing that doesn't fit, everything reads as nothing.
class Reader {
public:
    Reader(std::string_view bytes, std::string_view begin);
    bool good() const { return mGood; }
    bool whole() const { return mGood && mRest.empty(); }
    void check(bool fits) { mGood &= fits; }

    template <class T>
        requires std::is_trivially_copyable_v<T>
    Reader& operator>>(T& value) {
        if (std::string_view part = take(sizeof value); mGood) std::memcpy(static_cast<void*>(&value), part.data(), sizeof value);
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
    uint32_t count();  // at most as many as there are bytes left

private:
    std::string_view take(size_t size);
    std::string mBytes;
    std::string_view mRest;
    bool mGood = true;
};

}  // namespace engine::file
