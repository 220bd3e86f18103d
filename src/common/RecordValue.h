#pragma once

#include "common/JsonReader.h"
#include "common/Record.h"

// What readers, writers and copies share: one value of a field, whatever its type. Defined in Record.cpp.
namespace wire {

// An array of whatever a field holds. `depth` says how many arrays stand around the value, this one included.
class List : public engine::ArrayBase {
public:
    void begin(const Field& field, int depth);  // makes it a new, empty array
    void* add(const Field& field, int depth);   // appends an element, which is zero or none at first
    const void* at(int index) const { return mBody->data + size_t(index) * mBody->elements->size; }
    void* at(int index) { return mBody->data + size_t(index) * mBody->elements->size; }
    void unshare();  // gives it elements of its own if others hold the same array
};

// Each of these stores a value in a field, converted to the kind of the field if need be.
void set(Kind kind, void* at, const RORUR::Common::Json::Token& token);
void set(Kind kind, void* at, int64_t number);
void set(Kind kind, void* at, double number);  // only where isReal(kind)

bool isNone(const Field& field, int depth, const void* at);  // of a list, a text or a record; a number is never none
bool isReal(Kind kind);                                      // whether a field of this kind holds a float or a double
int64_t longOf(Kind kind, const void* at);
// A number as text. One with an exponent always has a point too, since readers take "1e9" for no number.
std::string textOf(Kind kind, const void* at);

}  // namespace wire
