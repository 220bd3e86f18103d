#include "common/JsonData.h"

#include "common/RecordValue.h"

namespace RORUR::Common::Json {

// ---- Nodes

void Data::AssumeJsonType(Type kind) {
    if (mType != Type::Invalid && mType != kind) throw TypeMismatch();
    mType = kind;
    if (kind == Type::Array && !mList) mList = ::Array<Ref<Data>>(0);
}

Data& Data::Set(Type kind, int64_t value) {
    mType = kind;
    mLong = value;
    return *this;
}

Data& Data::SetDouble(double value) {
    mType = Type::Floating;
    mDouble = value;
    return *this;
}

Data& Data::SetString(const ::String& value) {
    mType = Type::String;
    mText = value;
    return *this;
}

Token Data::Scalar() const {
    using Kind = Token::Type;
    // In the order of Type, which begins with Invalid = -1.
    static constexpr Kind kinds[] = {Kind::Invalid, Kind::Null, Kind::ObjectBegin, Kind::ArrayBegin, Kind::String, Kind::Floating,
        Kind::Integer, Kind::Boolean};
    Token token{kinds[int(mType) + 1]};
    if (mType == Type::Floating) token.doubleValue = mDouble;
    else if (mType == Type::Boolean) token.boolValue = mLong != 0;
    else if (mType == Type::String) token.stringValue = mText;
    else token.longValue = mLong;
    return token;
}

Map<::String, Ref<Data>>& Data::Dict() {
    AssumeJsonType(Type::Dictionary);
    return mDict;
}

::Array<Ref<Data>>& Data::List() {
    AssumeJsonType(Type::Array);
    return mList;
}

int Data::Count() const { return mType == Type::Array ? mList.size() : mType == Type::Dictionary ? mDict.size() : 0; }

Ref<Data>& Data::operator[](const ::String& key) {
    Ref<Data>& child = Dict()[key];
    if (!child) child = New<Data>();
    return child;
}

Ref<Data>& Data::operator[](int index) {
    auto& list = List();
    while (list.size() <= index) list.add(New<Data>());
    return list[index];
}

Ref<Data> Data::Find(const ::String& key) { return Dict().get(key); }

Ref<Data> Data::Pickout(const ::String& key) {
    Ref<Data> child = Find(key);
    mDict.remove(key);
    return child;
}

Data& Data::Add(const ::String& key, const Ref<Data>& child) {
    Dict()[key] = child;
    return *this;
}

Data& Data::Add(const Ref<Data>& child) {
    List().add(child);
    return *this;
}

// ---- From a text

namespace {

constexpr int kDeepest = 500;  // levels of arrays and dictionaries: more could overflow the stack

// Makes a tree of a text, or none if the text is malformed. The Reader skips commas and colons wherever they stand, so this
// class sees to it that they are in their places. A comma behind the last item is allowed.
class Maker {
public:
    explicit Maker(std::string_view text) : mReader(text) {}

    Ref<Data> Value() {
        bool isOutOfPlace = mReader.Pass(',') || mReader.Pass(':');
        if (isOutOfPlace) return nullptr;

        Token token = mReader.GetToken();
        auto value = New<Data>();
        switch (token.type) {
            case Token::Type::ObjectBegin: return mDepth < kDeepest ? Object() : nullptr;
            case Token::Type::ArrayBegin: return mDepth < kDeepest ? Array() : nullptr;
            case Token::Type::String: value->SetString(token.stringValue); break;
            case Token::Type::Integer: value->SetLong(token.longValue); break;
            case Token::Type::Floating: value->SetDouble(token.doubleValue); break;
            case Token::Type::Boolean: value->SetBool(token.boolValue); break;
            case Token::Type::Null: break;  // stays without a kind, so that it can still become an array or a dictionary
            default: return nullptr;
        }
        return value;
    }

private:
    Ref<Data> Object() {
        Ref<Data> object = Data::CreateDictionary();
        ++mDepth;
        do {
            if (mReader.Pass('}')) return Closed(object);  // empty, or after a last comma
            Ref<Data> key = Value();
            if (!key || key->JsonType() != Type::String || !mReader.Pass(':')) return nullptr;
            Ref<Data> value = Value();
            if (!value) return nullptr;
            object->Add(key->GetString(), value);
        } while (mReader.Pass(','));
        return mReader.Pass('}') ? Closed(object) : nullptr;
    }

    Ref<Data> Array() {
        Ref<Data> array = Data::CreateArray();
        ++mDepth;
        do {
            if (mReader.Pass(']')) return Closed(array);  // empty, or after a last comma
            Ref<Data> value = Value();
            if (!value) return nullptr;
            array->Add(value);
        } while (mReader.Pass(','));
        return mReader.Pass(']') ? Closed(array) : nullptr;
    }

    Ref<Data> Closed(Ref<Data> node) {
        --mDepth;
        return node;
    }

    Reader mReader;
    int mDepth = 0;
};

}  // namespace

Ref<Data> Data::CreateFromJsonText(std::string_view text) { return Maker(text).Value(); }

// ---- Into records

// A field may be an array, or an array of arrays: `arrays` tells how many are still around its values.
static void setField(const wire::Field& field, int arrays, void* at, const Ref<Data>& node) {
    if (arrays > 0) {
        if (node->JsonType() != Type::Array) return;
        auto& list = *static_cast<wire::List*>(at);
        list.begin(field, arrays);  // makes a new list, whatever the field held
        for (const Ref<Data>& child : node->List()) setField(field, arrays - 1, list.add(field, arrays), child);
        return;
    }

    if (field.kind == wire::Kind::Record) {
        // A record may also come as a text that holds one.
        Ref<Data> object = node->JsonType() == Type::String ? Data::CreateFromJsonText(node->GetString()) : node;
        if (!object || object->JsonType() != Type::Dictionary) return;
        Ref<wire::Record> record = field.record->make();
        Load(*record, object);
        *static_cast<RefBase*>(at) = record;
        return;
    }

    bool isScalar = node->JsonType() != Type::Dictionary && node->JsonType() != Type::Array;
    if (isScalar) wire::set(field.kind, at, node->Scalar());
}

void Load(wire::Record& record, const Ref<Data>& node) {
    if (!node || node->JsonType() != Type::Dictionary) return;
    for (auto& [key, child] : node->Dict()) {
        bool hasValue = child->JsonType() != Type::Invalid && child->JsonType() != Type::Null;
        const wire::Field* field = record.GetTable().find(key);
        if (field && hasValue) setField(*field, field->depth, field->in(record), child);
    }
}

}  // namespace RORUR::Common::Json
