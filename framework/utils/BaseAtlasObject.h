#pragma once

#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/OrderedMap.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::DataContainers {

/// An authored list of assets, sprites for example, each found by a key that the derived class takes from it.
template <class Key, class Entry, class Dictionary = OrderedMap<Key, Entry*>>
class BaseAtlasObject : public Asset {
public:
    void OnLoaded() override { Init(); }
    void Init() { ValidateEmptyDictionary(); }

    /// Null for an unknown key.
    Entry* TryGet(const Key& key) const {
        if (!_dictionary) return nullptr;
        const auto found = _dictionary->find(key);
        return found == _dictionary->end() ? nullptr : found->second;
    }

    /// As `TryGet`, with a warning for an unknown key.
    Entry* Get(const Key& key) const {
        Entry* entry = TryGet(key);
        if (!entry && _dictionary) Logging::LogUtils::WarningLog(Format("Missing atlas key: {0}", key));
        return entry;
    }
    Entry* GetSprite(const Key& key) const { return Get(key); }

protected:
    virtual Key GetKey(const Entry& entry) const = 0;

    void ValidateEmptyDictionary() {
        if (_dictionary && !_dictionary->empty()) return;
        _dictionary.emplace();
        PopulateDictionary(_atlas);
    }

    std::vector<Entry*> _atlas;
    std::optional<Dictionary> _dictionary;  // none until it is loaded
    ORVANE_MEMBERS(BaseAtlasObject, (Asset), _atlas)

private:
    void PopulateDictionary(const std::vector<Entry*>& entries) {
        for (Entry* entry : entries) {
            if (!entry) continue;  // a broken reference, which the loader has reported
            const Key key = GetKey(*entry);
            if (!_dictionary->emplace(key, entry).second)
                throw ArgumentError("key", Format("Duplicate atlas key: {0}", key));
        }
    }
};

}  // namespace Veskar::Framework::DataContainers
