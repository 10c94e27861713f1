#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

namespace Veskar::Framework::Content {

struct NameHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};

/// By exact name, in no particular order. A look-up is one probe and makes no copy of the name.
template <class Value>
using NameTable = std::unordered_map<std::string, Value, NameHash, std::equal_to<>>;

/// Of a table of owning pointers: what the name leads to, or null.
template <class Pointer>
typename Pointer::element_type* FindIn(const NameTable<Pointer>& table, std::string_view name) {
    const auto entry = table.find(name);
    return entry == table.end() ? nullptr : entry->second.get();
}

}  // namespace Veskar::Framework::Content
