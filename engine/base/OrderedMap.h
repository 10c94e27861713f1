#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"

namespace Orvane {

/// A map that is walked in the order in which its keys came, with the words of the standard maps.
/// The entries lie side by side, so walking is as quick as in a vector; and as there, adding or removing one ends all
/// pointers and iterators, and removing takes time in proportion to the size. A key is never changed in place.
template <class Key, class Value>
class OrderedMap {
    static constexpr bool k_hasTextKeys = std::is_same_v<Key, std::string>;
    using Lookup = std::conditional_t<k_hasTextKeys, std::string_view, Key>;

public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;
    using iterator = typename std::vector<value_type>::iterator;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries) insert_or_assign(key, value);
    }

    iterator begin() { return _entries.begin(); }
    iterator end() { return _entries.end(); }
    const_iterator begin() const { return _entries.begin(); }
    const_iterator end() const { return _entries.end(); }
    std::size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }

    bool contains(const Lookup& key) const { return _places.contains(key); }
    iterator find(const Lookup& key) { return begin() + PlaceOf(key); }
    const_iterator find(const Lookup& key) const { return begin() + PlaceOf(key); }

    /// Null when the key is absent.
    Value* Find(const Lookup& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    const Value* Find(const Lookup& key) const {
        const auto entry = find(key);
        return entry == end() ? nullptr : &entry->second;
    }

    Value& at(const Lookup& key) { return const_cast<Value&>(std::as_const(*this).at(key)); }
    const Value& at(const Lookup& key) const {
        if (const Value* value = Find(key)) return *value;
        throw ArgumentOutOfRangeError("key", "The key is not in the map.");
    }

    Value& operator[](const Key& key) { return try_emplace(key).first->second; }

    /// Leaves an entry that is already there as it is.
    template <class... Arguments>
    std::pair<iterator, bool> try_emplace(const Key& key, Arguments&&... arguments) {
        if (const auto entry = find(key); entry != end()) return {entry, false};
        _entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                              std::forward_as_tuple(std::forward<Arguments>(arguments)...));
        _places.emplace(_entries.back().first, size() - 1);
        return {end() - 1, true};
    }
    std::pair<iterator, bool> emplace(const Key& key, Value value) { return try_emplace(key, std::move(value)); }

    /// A key that is already there keeps its place.
    void insert_or_assign(const Key& key, Value value) {
        if (Value* present = Find(key)) {
            *present = std::move(value);
        } else {
            try_emplace(key, std::move(value));
        }
    }

    /// False when the key was absent.
    bool erase(const Lookup& key) {
        const auto entry = find(key);
        if (entry == end()) return false;
        erase(entry);
        return true;
    }

    iterator erase(const_iterator entry) {
        const std::size_t removed = entry - _entries.cbegin();
        _places.erase(entry->first);
        for (auto& [key, place] : _places) place -= place > removed;
        return _entries.erase(entry);
    }

    void clear() {
        _places.clear();
        _entries.clear();
    }

    std::vector<Key> Keys() const {
        std::vector<Key> keys;
        for (const value_type& entry : _entries) keys.push_back(entry.first);
        return keys;
    }

    std::vector<Value> Values() const {
        std::vector<Value> values;
        for (const value_type& entry : _entries) values.push_back(entry.second);
        return values;
    }

    /// The order counts.
    bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(const Lookup& key) const { return std::hash<Lookup>()(key); }
    };

    std::size_t PlaceOf(const Lookup& key) const {
        const auto found = _places.find(key);
        return found == _places.end() ? size() : found->second;
    }

    std::vector<value_type> _entries;
    std::unordered_map<Key, std::size_t, Hash, std::equal_to<>> _places;
};

}  // namespace Orvane
