#pragma once

// Containers that keep what has been committed apart from what changed since. Readers see both at once; only the
// committed part is ever written, so their owner commits right before each save. Nothing undoes a commit.

#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Account {

struct IBufferedContainer {
    virtual ~IBufferedContainer() = default;
    /// Commits. Readers see no difference.
    virtual void PrepareForSave() = 0;
};

template <class T>
class BufferedDictionary : public IBufferedContainer {
public:
    /// Raised by every `Set`, of an equal value too, once the value is stored.
    Event<const std::string&, const T&> ValueChangedEvent;

    std::optional<T> TryGetValue(const std::string& key) const {
        for (const Map* map : {&_modifiedData, &_data}) {
            if (const auto entry = map->find(key); entry != map->end()) return entry->second;
        }
        return std::nullopt;
    }

    T GetValueOrDefault(const std::string& key) const { return TryGetValue(key).value_or(T()); }

    void Set(const std::string& key, T value) {
        _modifiedData.insert_or_assign(key, value);
        ValueChangedEvent.Raise(key, value);
    }

    /// Takes away the newest value only: under one that was not committed, the committed one shows again.
    std::optional<T> TryRemove(const std::string& key) {
        for (Map* map : {&_modifiedData, &_data}) {
            if (auto entry = map->extract(key)) return std::move(entry.mapped());
        }
        return std::nullopt;
    }

    void PrepareForSave() override {
        for (auto& [key, value] : _modifiedData) _data.insert_or_assign(key, std::move(value));
        _modifiedData.clear();
    }

    static void Describe(RulesOf<BufferedDictionary>& rules) {
        rules.Member(&BufferedDictionary::_data).Named("m_data");
    }

private:
    using Map = std::unordered_map<std::string, T>;

    Map _data;
    Map _modifiedData;
    ORVANE_MEMBERS(BufferedDictionary, (), _data)
};

template <class T>
class BufferedSet : public IBufferedContainer {
public:
    void Add(const T& value) {
        if (_set.contains(value)) {
            _removed.erase(value);
        } else {
            _added.insert(value);
        }
    }

    void Remove(const T& value) {
        if (_set.contains(value)) {
            _removed.insert(value);
        } else {
            _added.erase(value);
        }
    }

    bool Contains(const T& value) const {
        return _added.contains(value) || (_set.contains(value) && !_removed.contains(value));
    }

    std::unordered_set<T> GetValues() const {
        std::unordered_set<T> values = _set;
        ApplyChanges(values);
        return values;
    }

    void PrepareForSave() override {
        ApplyChanges(_set);
        _added.clear();
        _removed.clear();
    }

    static void Describe(RulesOf<BufferedSet>& rules) { rules.Member(&BufferedSet::_set).Named("m_set"); }

private:
    void ApplyChanges(std::unordered_set<T>& values) const {
        values.insert(_added.begin(), _added.end());
        for (const T& value : _removed) values.erase(value);
    }

    std::unordered_set<T> _set;
    std::unordered_set<T> _added;    // none of them is in `_set`
    std::unordered_set<T> _removed;  // all of them are
    ORVANE_MEMBERS(BufferedSet, (), _set)
};

template <class T>
class AccountBufferedSet : public BufferedSet<T> {
public:
    void Set(const T& key, bool value) { value ? this->Add(key) : this->Remove(key); }
};

}  // namespace Veskar::Framework::Account
