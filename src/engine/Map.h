#pragma once

#include "engine/Array.h"

#include <cstdint>
#include <functional>

namespace engine {

// The index of a map: which slot holds a key, and which slot is free. Knows nothing of the keys but their hashes.
class Slots {
public:
    // `first` gives a slot of the bucket in which a hash belongs, and `next` the others; -1 after the last.
    int first(uint64_t hash) const { return mBuckets.empty() ? -1 : mBuckets[bucketOf(hash)]; }
    int next(int slot) const { return mSlots[size_t(slot)].next; }
    uint64_t hash(int slot) const { return mSlots[size_t(slot)].hash; }
    bool used(int slot) const { return mSlots[size_t(slot)].used; }
    int count() const { return mCount; }
    int end() const { return int(mSlots.size()); }
    int take(uint64_t hash);  // the slot freed last, or a new one at the end
    void free(int slot);
    void clear();

private:
    struct Slot {
        uint64_t hash;
        int next;  // another slot of the same bucket, or another free one; -1 at the end
        bool used;
    };
    // The factor spreads hashes that lie side by side. The number of buckets is a power of two, so the mask takes a
    // remainder.
    size_t bucketOf(uint64_t hash) const { return size_t((hash * 0x9E3779B97F4A7C15u) >> 32) & (mBuckets.size() - 1); }
    void grow();

    std::vector<int> mBuckets;  // the first slot of each; -1 when it is empty
    std::vector<Slot> mSlots;
    int mFree = -1;  // the slot freed last
    int mCount = 0;
};

}  // namespace engine

// A shared, hashed map that is walked in insertion order; a new key takes the place freed last.
template <class K, class V>
class Map {
public:
    struct Entry {
        K key;
        V value;
    };

    Map() = default;
    Map(std::initializer_list<Entry> entries) {
        for (const Entry& e : entries) (*this)[e.key] = e.value;
    }

    // Empty and already shared: what is added to a copy is seen by all.
    static Map shared() {
        Map made;
        made.mBody = New<Body>();
        return made;
    }

    int size() const { return mBody ? mBody->slots.count() : 0; }
    bool empty() const { return size() == 0; }
    bool isNone() const { return !mBody; }
    explicit operator bool() const { return bool(mBody); }

    // The value, or nullptr.
    V* find(const K& key) { return valueOf(key); }
    const V* find(const K& key) const { return valueOf(key); }
    // The value, or `missing`.
    V get(const K& key, V missing = V()) const {
        const V* value = find(key);
        return value ? *value : missing;
    }
    bool contains(const K& key) const { return slotOf(key) >= 0; }

    V& operator[](const K& key) {
        if (V* value = find(key)) return *value;
        return add(key);
    }
    // Adds a value; when the key is there already, it changes nothing and returns false.
    bool insert(const K& key, V value) {
        if (contains(key)) return false;
        add(key) = std::move(value);
        return true;
    }
    bool remove(const K& key) {
        int slot = slotOf(key);
        if (slot < 0) return false;
        // The entry ends only once the map is in order again: the destructor of a value may look at the map.
        [[maybe_unused]] Entry ended = std::exchange(mBody->entries[slot], Entry());
        mBody->slots.free(slot);
        return true;
    }
    void clear() {
        if (!mBody) return;
        mBody->slots.clear();
        mBody->entries.clear();
    }

    Array<K> keys() const {
        Array<K> all(0);
        for (auto& e : *this) all.add(e.key);
        return all;
    }
    Array<V> values() const {
        Array<V> all(0);
        for (auto& e : *this) all.add(e.value);
        return all;
    }
    Map copy() const {
        Map made;
        if (mBody) {
            made.mBody = New<Body>(*mBody);
            made.mBody->entries = mBody->entries.copy();
        }
        return made;
    }

    // Removing while walking is fine; what is added meanwhile may be met or not.
    template <class E>  // Entry, or const Entry
    class Iterator {
    public:
        Iterator(const Map& map, int slot) : mMap(&map), mSlot(slot) { skip(); }
        E& operator*() const { return mMap->mBody->entries[mSlot]; }
        E* operator->() const { return &**this; }
        Iterator& operator++() {
            ++mSlot;
            skip();
            return *this;
        }
        // end() is nullptr: an iterator knows by itself whether it has arrived there.
        bool operator!=(std::nullptr_t) const { return mMap->mBody && mSlot < mMap->mBody->slots.end(); }

    private:
        void skip() {
            while (*this != nullptr && !mMap->mBody->slots.used(mSlot)) ++mSlot;
        }
        const Map* mMap;
        int mSlot;
    };
    Iterator<Entry> begin() { return Iterator<Entry>(*this, 0); }
    Iterator<const Entry> begin() const { return Iterator<const Entry>(*this, 0); }
    std::nullptr_t end() const { return nullptr; }

private:
    struct Body : Object {
        engine::Slots slots;
        Array<Entry> entries{Array<Entry>(0)};
    };
    static uint64_t hashOf(const K& key) { return std::hash<K>()(key); }
    int slotOf(const K& key) const {
        if (!mBody) return -1;
        uint64_t hash = hashOf(key);
        for (int slot = mBody->slots.first(hash); slot >= 0; slot = mBody->slots.next(slot))
            if (mBody->slots.hash(slot) == hash && mBody->entries[slot].key == key) return slot;
        return -1;
    }
    V* valueOf(const K& key) const {
        int slot = slotOf(key);
        return slot < 0 ? nullptr : &mBody->entries[slot].value;
    }
    V& add(const K& key) {
        if (!mBody) mBody = New<Body>();
        int slot = mBody->slots.take(hashOf(key));
        if (slot == mBody->entries.size()) mBody->entries.add(Entry{key, V()});
        else mBody->entries[slot] = Entry{key, V()};
        return mBody->entries[slot].value;
    }

    Ref<Body> mBody;
};
