#pragma once

// The four things that a pack is built for: version, platform, quality and locale. A category knows which values it
// has. All comparisons are exact, so "hi" is no quality.

#include <string>
#include <string_view>
#include <vector>

namespace Veskar::Framework::Content {

/// In a filter, and only there, these are values of every category. The first fits anything.
inline constexpr std::string_view k_wildcard = "*";
inline constexpr std::string_view k_doubleWildcard = "**";

class PermutationCategory {
public:
    virtual ~PermutationCategory() = default;

    // There is one of each.
    static const PermutationCategory& Version();
    static const PermutationCategory& Platform();
    static const PermutationCategory& Quality();
    static const PermutationCategory& Locale();
    /// Null when there is none.
    static const PermutationCategory* WithSymbol(std::string_view symbol);

    static bool IsFilterName(std::string_view name) { return name == k_wildcard || name == k_doubleWildcard; }

    bool HasUniversalPermutation() const { return !UniversalPermutationName.empty(); }
    bool HasDefaultPermutation() const { return !DefaultPermutationName.empty(); }

    /// The universal one comes last.
    virtual std::vector<std::string> GetValidNames(bool includeUniversal) const = 0;
    bool IsNameValid(std::string_view name, bool includeFilterValues) const;
    /// What is stored for a name.
    virtual std::string ProcessName(std::string_view name) const { return std::string(name); }

    std::string_view CategoryName;              // for messages
    std::string_view CategorySymbol;            // the "P" of a folder "P_ANDROID"
    std::string_view UniversalPermutationName;  // fits every client
    std::string DefaultPermutationName;         // for a category without a universal one

protected:
    PermutationCategory(std::string_view name, std::string_view symbol, std::string_view universal,
                        std::string byDefault = {});

    virtual bool IsDefiniteName(std::string_view name) const = 0;
};

}  // namespace Veskar::Framework::Content
