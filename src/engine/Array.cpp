/*
 * Manages the memory of arrays without knowing their element types. Arrays that share a body count
 * themselves in it, and the last to go ends the elements and frees the memory. Whatever depends on
 * the type goes through the body's Elements table, while open() leaves raw room for the caller to
 * fill and removeAt() closes the gap it makes.
 */
#include "engine/Array.h"

#include <cstdlib>
#include <cstring>

namespace engine {
namespace {

// Texts, references and arrays are one pointer each: they can be moved as bytes.
template <uint32_t Size>
void moveBytes(void* to, void* from, int count) {
    // memmove, since shifting elements within one block makes the ranges overlap.
    std::memmove(to, from, size_t(count) * Size);
}
template <uint32_t Size>
void copyBytes(void* to, const void* from, int count) {
    std::memcpy(to, from, size_t(count) * Size);
}
void endNothing(void*, int) {}

template <class T>
void copyEach(void* to, const void* from, int count) {
    for (int i = 0; i < count; ++i) new (static_cast<T*>(to) + i) T(static_cast<const T*>(from)[i]);
}
template <class T>
void endEach(void* at, int count) {
    for (int i = 0; i < count; ++i) static_cast<T*>(at)[i].~T();
}

}  // namespace

const Elements kPlain1 = {1, copyBytes<1>, moveBytes<1>, endNothing};
const Elements kPlain4 = {4, copyBytes<4>, moveBytes<4>, endNothing};
const Elements kPlain8 = {8, copyBytes<8>, moveBytes<8>, endNothing};
// A copy must run the constructor. A move may take the bare bytes, because the source is never
// ended afterwards.
const Elements kRefs = {8, copyEach<RefBase>, moveBytes<8>, endEach<RefBase>};
const Elements kStrings = {8, copyEach<String>, moveBytes<8>, endEach<String>};
const Elements kArrays = {8, copyEach<ArrayBase>, moveBytes<8>, endEach<ArrayBase>};

ArrayBase::ArrayBase(const ArrayBase& other) : mBody(other.mBody) {
    if (mBody) ++mBody->refs;
}

ArrayBase& ArrayBase::operator=(const ArrayBase& other) {
    // The old body is released only when `copy` goes, after this array already holds the new one;
    // assigning an array to itself therefore leaves the count as it was.
    ArrayBase copy(other);
    std::swap(mBody, copy.mBody);
    return *this;
}

ArrayBase& ArrayBase::operator=(ArrayBase&& other) noexcept {
    ArrayBase taken(std::move(other));
    std::swap(mBody, taken.mBody);
    return *this;
}

ArrayBase::~ArrayBase() {
    if (!mBody) return;
    --mBody->refs;
    if (mBody->refs > 0) return;
    mBody->elements->end(mBody->data, mBody->size);
    mBody->freeData();
    std::free(mBody);
}

// The first elements stand right behind the body: most arrays need no other memory.
void ArrayBase::make(const Elements* elements, int capacity) {
    void* memory = std::malloc(sizeof(Body) + size_t(capacity) * elements->size);
    if (!memory) throw std::bad_alloc();
    mBody = new (memory) Body{elements};
    mBody->data = mBody->behind();
    mBody->capacity = capacity;
}

// The room behind the body is part of the body's own allocation and goes with it; only a block
// from a later growth is freed here.
void ArrayBase::Body::freeData() {
    if (data != behind()) std::free(data);
}

void* ArrayBase::open(const Elements* elements, int index, int count) {
    if (!mBody) make(elements, count);
    Body& body = *mBody;
    // An index equal to the size is allowed and appends. As unsigned, a negative index becomes
    // huge and fails the same test.
    if (uint32_t(index) > uint32_t(body.size)) outside(index);

    size_t size = elements->size;
    // Where the new elements begin and end, in bytes.
    size_t from = size_t(index) * size;
    size_t to = size_t(index + count) * size;

    if (body.size + count > body.capacity) {
        // Doubling keeps repeated adds cheap: a full array of 4 grows to 8 for one more element,
        // but to 10 for six more. The sum also covers a capacity of 0.
        int capacity = std::max(body.size + count, body.capacity * 2);
        char* data = static_cast<char*>(std::malloc(size_t(capacity) * size));
        if (!data) throw std::bad_alloc();
        elements->move(data, body.data, index);
        // The two moves leave the gap open: with 3 elements, index 1 and count 2, element 0 stays
        // first and elements 1 and 2 land at 3 and 4.
        elements->move(data + to, body.data + from, body.size - index);

        body.freeData();
        body.data = data;
        body.capacity = capacity;
    } else if (index < body.size) {
        elements->move(body.data + to, body.data + from, body.size - index);
    }

    body.size += count;
    return body.data + from;
}

void ArrayBase::removeAt(int index, int count) {
    if (count <= 0) return;
    // Both ends are checked before anything moves, so a bad range throws with the array unchanged.
    check(index);
    check(index + count - 1);
    Body& body = *mBody;
    size_t size = body.elements->size;
    // Taken out first: what an element does as it ends may look at this array.
    char* ended = static_cast<char*>(std::malloc(size_t(count) * size));
    if (!ended) throw std::bad_alloc();
    char* at = body.data + size_t(index) * size;
    body.elements->move(ended, at, count);
    // Removing 2 at index 1 from 5 elements moves the last 5 - 1 - 2 = 2 down to indexes 1 and 2.
    body.elements->move(at, at + size_t(count) * size, body.size - index - count);
    body.size -= count;
    body.elements->end(ended, count);
    std::free(ended);
}

// Expects this array to be none, since make() replaces mBody without releasing it. A source that
// is none leaves it none.
void ArrayBase::copyFrom(const ArrayBase& other) {
    if (!other.mBody) return;
    make(other.mBody->elements, other.mBody->size);
    mBody->elements->copy(mBody->data, other.mBody->data, other.mBody->size);
    mBody->size = other.mBody->size;
}

void ArrayBase::outside(int index) const {
    throw NoneError("index " + std::to_string(index) + " of an array of " + std::to_string(size()));
}

}  // namespace engine
