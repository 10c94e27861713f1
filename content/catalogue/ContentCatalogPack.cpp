/*
 * Reads a pack's permutations and designations out of its name at construction, and lets a filter
 * compare its own against them. A pack whose name can't be read keeps both parts absent, so it
 * passes only a filter that leaves both absent too.
 */
#include "content/catalogue/ContentCatalogPack.h"

namespace Veskar::Framework::Content {

ContentCatalogPack::ContentCatalogPack(std::string name, std::string requestKey, std::string path)
    : Name(std::move(name)), RequestKey(std::move(requestKey)), Path(std::move(path)) {
    Valid = CreatePermutationsAndDesignations();
}

bool ContentCatalogPack::CreatePermutationsAndDesignations() {
    std::optional<ParsedPackName> parsed = PackUtils::GetPermutationsAndDesignationsFromPackName(Name);
    if (!parsed) return false;

    Permutations = std::move(parsed->Permutations);
    Designations = std::move(parsed->Designations);
    return true;
}

bool PackFilter::Matches(const ContentCatalogPack& pack) const {
    if (Designations && !(pack.Designations && pack.Designations->CompatibleWith(*Designations))) return false;
    return !Permutations || (pack.Permutations && pack.Permutations->CompatibleWith(*Permutations));
}

}  // namespace Veskar::Framework::Content
