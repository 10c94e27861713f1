/*
 * Defines the four categories as classes that only this code can name; callers get them through
 * the static accessors as references to the base. Platform, quality and locale check names against
 * a fixed list, while version compares a number. `IsNameValid` joins the rules common to all with
 * each category's own `IsDefiniteName`.
 */
#include "content/packs/PermutationCategory.h"

#include <span>

#include "content/packs/PermutationNames.h"
#include "engine/base/Text.h"

namespace Veskar::Framework::Content {
namespace {

// Has no universal name, so a pack must match the version; the current one is the default instead.
struct VersionPermutationCategory final : PermutationCategory {
    VersionPermutationCategory() : PermutationCategory("Version", "V", "", VersionUtils::CurrentVersion()) {}

    // The flag has no effect, as there is no universal name to add.
    std::vector<std::string> GetValidNames(bool) const override { return {VersionUtils::CurrentVersion()}; }

    /// The number counts, however it is spelt: "V01" is valid.
    bool IsDefiniteName(std::string_view name) const override {
        // The prefix is tested first because `substr` throws when the name is shorter than the
        // offset. "V2" is refused, since 2 isn't the current version.
        return name.starts_with(VersionUtils::k_versionPrefix) &&
               ParseInt(name.substr(VersionUtils::k_versionPrefix.size())) == VersionUtils::k_currentVersion;
    }
};

class ListedPermutationCategory : public PermutationCategory {
public:
    ListedPermutationCategory(std::string_view name, std::string_view symbol, std::string_view universal,
                              std::span<const std::string_view> definiteNames)
        : PermutationCategory(name, symbol, universal), _definiteNames(definiteNames) {}

    std::vector<std::string> GetValidNames(bool includeUniversal) const override {
        std::vector<std::string> names(_definiteNames.begin(), _definiteNames.end());
        if (includeUniversal) names.emplace_back(UniversalPermutationName);
        return names;
    }

private:
    // Knows the listed names only; the universal name and the wildcards are left to `IsNameValid`.
    bool IsDefiniteName(std::string_view name) const override {
        return std::ranges::find(_definiteNames, name) != _definiteNames.end();
    }

    // Not a copy: the array must outlive the category, as the constants in `PermutationNames.h`
    // do.
    std::span<const std::string_view> _definiteNames;
};

struct PlatformPermutationCategory final : ListedPermutationCategory {
    PlatformPermutationCategory() : ListedPermutationCategory("Platform", "P", "ALL", PlatformUtils::k_names) {}

    // "NATIVE" becomes "ANDROID", the name of `NativePlatform`. It has to be replaced before
    // validation, because the list doesn't contain it and `IsNameValid` would refuse it.
    std::string ProcessName(std::string_view name) const override {
        if (name != PlatformUtils::k_nativeName) return std::string(name);
        return std::string(PlatformUtils::GetPermutationForContentPlatform(PlatformUtils::NativePlatform));
    }
};

struct QualityPermutationCategory final : ListedPermutationCategory {
    QualityPermutationCategory() : ListedPermutationCategory("Quality", "Q", "ANY", QualityUtils::k_names) {}
};

struct LocalePermutationCategory final : ListedPermutationCategory {
    LocalePermutationCategory() : ListedPermutationCategory("Locale", "L", "UNI", LocaleUtils::k_names) {}
};

// Each category type gets its own static object, built on the first call, once even if several
// threads call. Its address stays the same for the rest of the run.
template <class Category>
const PermutationCategory& TheOne() {
    static const Category category;
    return category;
}

}  // namespace

// Name, symbol and universal name are kept as views, so they must outlive the category; the
// literals passed here do. The default is owned because it is put together at run time.
PermutationCategory::PermutationCategory(std::string_view name, std::string_view symbol, std::string_view universal,
                                         std::string byDefault)
    : CategoryName(name),
      CategorySymbol(symbol),
      UniversalPermutationName(universal),
      DefaultPermutationName(std::move(byDefault)) {}

const PermutationCategory& PermutationCategory::Version() {
    return TheOne<VersionPermutationCategory>();
}

const PermutationCategory& PermutationCategory::Platform() {
    return TheOne<PlatformPermutationCategory>();
}

const PermutationCategory& PermutationCategory::Quality() {
    return TheOne<QualityPermutationCategory>();
}

const PermutationCategory& PermutationCategory::Locale() {
    return TheOne<LocalePermutationCategory>();
}

const PermutationCategory* PermutationCategory::WithSymbol(std::string_view symbol) {
    for (const PermutationCategory* category : {&Version(), &Platform(), &Quality(), &Locale()}) {
        if (category->CategorySymbol == symbol) return category;
    }
    return nullptr;
}

bool PermutationCategory::IsNameValid(std::string_view name, bool includeFilterValues) const {
    // Needed because the version's universal name is empty: without this line an empty name would
    // equal it and pass as a valid version.
    if (name.empty()) return false;
    return name == UniversalPermutationName || IsDefiniteName(name) || (includeFilterValues && IsFilterName(name));
}

}  // namespace Veskar::Framework::Content
