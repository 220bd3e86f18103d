#pragma once

#include "common/JsonReader.h"
#include "common/Record.h"

// What readers, writers and copies share: one value of a field, whatever its type.
namespace wire {

// An array of whatever a field holds. depth says how many arrays stand around the value, this one included.
class List : public engine::ArrayBase {
public:
    void begin(const Field& field, int depth);  // a new, empty one
    void* add(const Field& field, int depth);   // one more element, zero or none
    const void* at(int index) const { return mBody->data + size_t(index) * mBody->elements->size; }
    void* at(int index) { return mBody->data + size_t(index) * mBody->elements->size; }
    void unshare();
};

// A number or text from a token, converted if need be.
void set(Kind kind, void* at, const RORUR::Common::Json::Token& token);
void set(Kind kind, void* at, int64_t number);
void set(Kind kind, void* at, double number);

bool isReal(Kind kind);
int64_t longOf(Kind kind, const void* at);
// Never with an exponent but no point, which no reader takes for a number.
std::string textOf(Kind kind, const void* at);

}  // namespace wire
