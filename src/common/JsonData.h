#pragma once

#include "common/JsonReader.h"
#include "common/Record.h"
#include "engine/Map.h"

namespace RORUR::Common::Json {

enum class Type : int8_t { Invalid = -1, Null, Dictionary, Array, String, Floating, Integer, Boolean };

// A tree of values, for texts whose shape no table tells. A new node has no kind until it is used as an array,
// as a dictionary or as a value.
class Data : public Object {
public:
    Data() = default;
    explicit Data(Type kind) { AssumeJsonType(kind); }
    static Ref<Data> CreateDictionary() { return New<Data>(Type::Dictionary); }
    static Ref<Data> CreateArray() { return New<Data>(Type::Array); }
    // None when the text is malformed. What follows the first value is not read.
    static Ref<Data> CreateFromJsonText(std::string_view text);

    Type JsonType() const { return mType; }
    // Whether there is no node, or one without a kind. A node of the kind Null is neither.
    static bool IsNullOrInvalid(const Ref<Data>& node) { return !node || node->mType == Type::Invalid; }
    void AssumeJsonType(Type kind);  // gives a new node this kind; throws when it is of another kind already

    // Each Get… converts the value. A dictionary or array has none, and throws.
    int64_t GetLong() const { return Scalar().GetLong(); }
    double GetDouble() const { return Scalar().GetDouble(); }
    bool GetBool() const { return Scalar().GetBool(); }
    ::String GetString() const { return Scalar().GetString(); }
    Token Scalar() const;  // the value as a token, whose text lives as long as the node

    // Each replaces the value, whatever kind it was of.
    Data& SetNull() { return Set(Type::Null, 0); }
    Data& SetBool(bool value) { return Set(Type::Boolean, value); }
    Data& SetLong(int64_t value) { return Set(Type::Integer, value); }
    Data& SetDouble(double value);
    Data& SetString(const ::String& value);

    Map<::String, Ref<Data>>& Dict();
    ::Array<Ref<Data>>& List();
    int Count() const;
    Ref<Data>& operator[](const ::String& key);  // adds a missing one
    Ref<Data>& operator[](int index);            // makes the array long enough
    Ref<Data> Find(const ::String& key);
    Ref<Data> Pickout(const ::String& key);  // takes it out of the dictionary
    Data& Add(const ::String& key, const Ref<Data>& child);
    Data& Add(const Ref<Data>& child);

private:
    Data& Set(Type kind, int64_t value);

    Type mType = Type::Invalid;
    union {
        int64_t mLong = 0;
        double mDouble;
    };
    ::String mText;
    Map<::String, Ref<Data>> mDict;
    ::Array<Ref<Data>> mList;
};

// Sets the fields that the dictionary has, by their names.
void Load(wire::Record& record, const Ref<Data>& node);

template <class T>
Ref<T> ToObject(const Ref<Data>& node) {
    if (!node || node->JsonType() != Type::Dictionary) return nullptr;
    Ref<T> made = New<T>();
    Load(*made, node);
    return made;
}
template <class T>
Ref<T> ToObject(std::string_view text) {
    return ToObject<T>(Data::CreateFromJsonText(text));
}

}  // namespace RORUR::Common::Json
