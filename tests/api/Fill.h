/*
 * Fills a record by walking the fields of its table, so it needs no knowledge of the class. One
 * counter runs through all fields, list entries and nested records, and each value is derived from
 * it; a second fill by the same Filler therefore goes on with new values.
 */
#pragma once

#include "common/RecordValue.h"
#include "engine/Format.h"

// Gives every field of a record, whatever its class, a value that differs from its neighbours'.
class Filler {
public:
    // The limit counts levels of nested records: 4 allows four below the outermost one. It ends
    // the walk for classes that contain themselves.
    void fill(wire::Record& record, int deepest = 4) {
        record.GetTable().each([&](const wire::Field& field) { value(field, field.depth, field.in(record), deepest); });
    }

private:
    // Here depth is the number of list levels still around the value, and the type behind the
    // pointer follows from it and the field's kind. Texts get quotes, a backslash, a line break
    // and Japanese letters, all of which a writer must handle.
    void value(const wire::Field& field, int depth, void* at, int deepest) {
        ++mCount;
        if (depth) {
            auto& list = *static_cast<wire::List*>(at);
            list.begin(field, depth);
            // Three entries on each level: a list of lists holds nine values.
            for (int i = 0; i < 3; ++i) value(field, depth - 1, list.add(field, depth), deepest);
        } else if (field.kind == wire::Kind::Record) {
            // At the limit the field is left untouched.
            if (!deepest) return;
            Ref<wire::Record> record = field.record->make();
            fill(*record, deepest - 1);
            *static_cast<RefBase*>(at) = record;
        } else if (field.kind == wire::Kind::Text) {
            *static_cast<String*>(at) = Format::text("\"選手\\{0}\"\n", mCount);
        } else if (wire::isReal(field.kind)) {
            // Steps of a quarter are exact in binary, so they can be compared without rounding.
            wire::set(field.kind, at, field.kind == wire::Kind::Msec ? 1.7e12 + mCount : -0.25 * mCount);
        } else {
            // Every fifth count gives a large negative number: 5 gives -5000015, 6 gives 42.
            wire::set(field.kind, at, int64_t(mCount) * (mCount % 5 ? 7 : -1000003));
        }
    }

    int mCount = 0;
};
