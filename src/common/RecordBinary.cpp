#include "common/RecordBinary.h"

#include "common/RecordValue.h"

#include <msgpack.h>

namespace wire {
namespace {

// What errors call the kinds of fields, in the order of Kind. Long, Sec and Msec are all "Int64".
const char* const kKindNames[] = {
    "Boolean", "Byte", "SByte", "Int16", "Int32", "Int64", "Single", "Double", "String", "Int64", "Int64", "Record"};

[[noreturn]] void fail(const Field& field, const char* what) {
    throw std::runtime_error(std::string(kKindNames[int(field.kind)]) + " " + std::string(field.name) + ": " + what);
}

int64_t wholeOf(const Field& field, const msgpack_object& item) {
    bool fits = item.type == MSGPACK_OBJECT_NEGATIVE_INTEGER ||
                (item.type == MSGPACK_OBJECT_POSITIVE_INTEGER && item.via.u64 <= INT64_MAX);
    if (!fits) fail(field, "no number that fits");
    return item.via.i64;  // the library keeps all whole numbers in the same place
}

void readRecord(const msgpack_object& item, Record& record);

void readNumber(const Field& field, void* at, const msgpack_object& item) {
    if (field.kind == Kind::Float || field.kind == Kind::Double) {
        if (item.type != MSGPACK_OBJECT_FLOAT32 && item.type != MSGPACK_OBJECT_FLOAT64) fail(field, "no floating-point number");
        set(field.kind, at, item.via.f64);
    } else {
        int64_t number = wholeOf(field, item);
        set(field.kind, at, number);
        if (longOf(field.kind, at) != number) fail(field, "out of range");
    }
}

void readValue(const Field& field, int depth, void* at, const msgpack_object& item);

void readList(const Field& field, int depth, List& list, const msgpack_object& item) {
    if (item.type != MSGPACK_OBJECT_ARRAY) fail(field, "no list");

    // In a list, an inner list may be missing, and so may a text, a time or a record, which are the kinds from Text on. A
    // missing number is refused.
    bool mayBeMissing = depth > 1 || field.kind >= Kind::Text;

    list.begin(field, depth);
    for (uint32_t i = 0; i < item.via.array.size; ++i) {
        const msgpack_object& element = item.via.array.ptr[i];
        void* to = list.add(field, depth);
        bool isMissing = mayBeMissing && element.type == MSGPACK_OBJECT_NIL;
        if (!isMissing) readValue(field, depth - 1, to, element);
    }
}

void readValue(const Field& field, int depth, void* at, const msgpack_object& item) {
    if (depth > 0) {
        readList(field, depth, *static_cast<List*>(at), item);
    } else if (field.kind == Kind::Record) {
        Ref<Record> made = field.record->make();
        readRecord(item, *made);
        *static_cast<RefBase*>(at) = made;
    } else if (field.kind == Kind::Text) {
        if (item.type != MSGPACK_OBJECT_STR) fail(field, "no text");
        *static_cast<String*>(at) = String(item.via.str.ptr, item.via.str.size);
    } else {
        readNumber(field, at, item);
    }
}

void readField(const Field& field, Record& record, const msgpack_object& item) {
    if (item.type != MSGPACK_OBJECT_NIL) readValue(field, field.depth, field.in(record), item);
}

void readFieldsInOrder(const msgpack_object_array& items, Record& record) {
    uint32_t i = 0;
    record.GetTable().each([&](const Field& field) {
        if (i < items.size) readField(field, record, items.ptr[i]);
        ++i;
    });
}

void readFieldsByName(const msgpack_object_map& entries, Record& record) {
    for (uint32_t i = 0; i < entries.size; ++i) {
        const msgpack_object_kv& entry = entries.ptr[i];
        if (entry.key.type != MSGPACK_OBJECT_STR) throw std::runtime_error("String MemberName: no text");
        const Field* field = record.GetTable().find({entry.key.via.str.ptr, entry.key.via.str.size});
        if (field) readField(*field, record, entry.val);
    }
}

void readRecord(const msgpack_object& item, Record& record) {
    if (item.type == MSGPACK_OBJECT_ARRAY) readFieldsInOrder(item.via.array, record);
    else if (item.type == MSGPACK_OBJECT_MAP) readFieldsByName(item.via.map, record);
    else throw std::runtime_error(std::string(record.GetTable().name) + ": no list and no map");
}

// What follows the first byte of an item, if that is one from 0xc0 to 0xdf. The length, where there is one, counts the items of
// a list, the pairs of a map, and the bytes of anything else.
struct Head {
    uint8_t lengthBytes;  // how many bytes the length takes
    uint8_t more;         // how many bytes come next in any case
};
// clang-format off
constexpr Head kHeads[] = {
    {0, 0}, {0, 0}, {0, 0}, {0, 0},           // none, a byte that isn't used, false, true
    {1, 0}, {2, 0}, {4, 0},                   // plain bytes
    {1, 1}, {2, 1}, {4, 1},                   // bytes of a kind that the first of them tells
    {0, 4}, {0, 8},                           // floating-point numbers
    {0, 1}, {0, 2}, {0, 4}, {0, 8},           // whole numbers from 0 on
    {0, 1}, {0, 2}, {0, 4}, {0, 8},           // whole numbers
    {0, 2}, {0, 3}, {0, 5}, {0, 9}, {0, 17},  // bytes of a kind, of a fixed length
    {1, 0}, {2, 0}, {4, 0},                   // texts
    {2, 0}, {4, 0},                           // lists
    {2, 0}, {4, 0},                           // maps
};
// clang-format on

// The library makes room for whatever an item announces, so that has to fit into the bytes that are left.
bool announcesWhatFollows(std::string_view bytes) {
    size_t at = 0;
    for (uint64_t itemsToCome = 1; itemsToCome; --itemsToCome) {
        if (itemsToCome > bytes.size() - at) return false;  // each takes a byte at least
        uint8_t first = uint8_t(bytes[at++]);

        // Short maps begin with 0x80 to 0x8f, short lists with 0x90 to 0x9f. Longer ones are the last rows of kHeads.
        bool isMap = first >> 4 == 8 || first == 0xde || first == 0xdf;
        bool isList = first >> 4 == 9 || first == 0xdc || first == 0xdd;

        uint64_t length = 0;  // stays 0 for a small number, which is its own first byte
        if (first >= 0x80 && first < 0xa0) {
            length = first & 15;  // a short map or list has its length in the first byte
        } else if (first >= 0xa0 && first < 0xc0) {
            length = first & 31;  // and so has a short text
        } else if (first >= 0xc0 && first < 0xe0) {
            const Head& head = kHeads[first - 0xc0];
            for (int i = 0; i < head.lengthBytes && at < bytes.size(); ++i) length = length << 8 | uint8_t(bytes[at++]);
            at += head.more;
        }

        if (isMap) itemsToCome += 2 * length;
        else if (isList) itemsToCome += length;
        else at += length;
        if (at > bytes.size()) return false;
    }
    return true;
}

class Writer {
public:
    Writer() {
        msgpack_packer_init(&mPacker, &packed, [](void* to, const char* bytes, size_t size) {
            static_cast<std::string*>(to)->append(bytes, size);
            return 0;
        });
    }

    void WriteRecord(const Record& record) {
        size_t count = 0;
        record.GetTable().each([&](const Field&) { ++count; });
        msgpack_pack_array(&mPacker, count);
        record.GetTable().each([&](const Field& field) { WriteValue(field, field.depth, field.in(record)); });
    }

    std::string packed;  // all that has been written

private:
    void WriteValue(const Field& field, int depth, const void* at) {
        if (depth) WriteList(field, depth, *static_cast<const List*>(at));
        else if (field.kind == Kind::Record) WriteRef(*static_cast<const RefBase*>(at));
        else if (field.kind == Kind::Text) WriteText(*static_cast<const String*>(at));
        else if (field.kind == Kind::Float) msgpack_pack_float(&mPacker, *static_cast<const float*>(at));
        else if (field.kind == Kind::Double) msgpack_pack_double(&mPacker, *static_cast<const double*>(at));
        else msgpack_pack_int64(&mPacker, longOf(field.kind, at));
    }
    void WriteList(const Field& field, int depth, const List& list) {
        if (list.isNone()) return void(msgpack_pack_nil(&mPacker));
        msgpack_pack_array(&mPacker, size_t(list.size()));
        for (int i = 0; i < list.size(); ++i) WriteValue(field, depth - 1, list.at(i));
    }
    void WriteRef(const RefBase& ref) {
        if (ref) WriteRecord(*static_cast<const Record*>(ref.object()));
        else msgpack_pack_nil(&mPacker);
    }
    void WriteText(const String& value) {
        if (value.isNone()) msgpack_pack_nil(&mPacker);
        else msgpack_pack_str_with_body(&mPacker, value.c_str(), size_t(value.size()));
    }

    msgpack_packer mPacker;
};

}  // namespace

void readBinary(std::string_view bytes, Record& record) {
    struct Unpacked : msgpack_unpacked {
        Unpacked() { msgpack_unpacked_init(this); }
        ~Unpacked() { msgpack_unpacked_destroy(this); }
    } item;
    if (!announcesWhatFollows(bytes) || msgpack_unpack_next(&item, bytes.data(), bytes.size(), nullptr) != MSGPACK_UNPACK_SUCCESS)
        throw std::runtime_error("no whole MessagePack item");
    readRecord(item.data, record);
}

std::string toBinary(const Record& record) {
    Writer writer;
    writer.WriteRecord(record);
    return std::move(writer.packed);
}

}  // namespace wire
