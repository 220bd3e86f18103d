#pragma once

#include "common/Record.h"
#include "engine/Map.h"

namespace Palvo {

// The part of RowsById that is the same for all types of rows.
class RowIndex {
public:
    bool isNone() const { return mRows.isNone(); }
    explicit operator bool() const { return !isNone(); }
    int size() const { return mRows.size(); }
    bool contains(int id) const;
    bool insert(int id, const Ref<wire::Record>& row);  // false when the id is there already
    void clear();                                       // afterwards it is empty, but no longer none

protected:
    using Rows = Map<int, Ref<wire::Record>>;
    const RefBase& find(int id) const;  // none when there is no such row
    Rows mRows;
};

// The rows of a table by their ids, walked in the order of the table: `for (auto& [id, row] : BaseData::Item())`. A copy
// shares them. Row may be only declared.
template <class Row>
class RowsById : public RowIndex {
public:
    Ref<Row> get(int id) const { return as(find(id)); }

    struct Entry {
        int id;
        Ref<Row> row;
    };
    class Iterator {
    public:
        explicit Iterator(Rows::Iterator<const Rows::Entry> at) : mAt(at) {}
        Entry& operator*() {
            mEntry = {mAt->key, as(mAt->value)};  // kept, since a loop by `auto&` refers to it
            return mEntry;
        }
        Iterator& operator++() {
            ++mAt;
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return mAt != nullptr; }

    private:
        Rows::Iterator<const Rows::Entry> mAt;
        Entry mEntry{};
    };
    Iterator begin() const { return Iterator(mRows.begin()); }
    std::nullptr_t end() const { return nullptr; }

private:
    static Ref<Row> as(const RefBase& row) {
        // Assigned as a RefBase, since a pointer can't be cast to a Row that is only declared.
        Ref<Row> made;
        static_cast<RefBase&>(made) = row;
        return made;
    }
};

}  // namespace Palvo
