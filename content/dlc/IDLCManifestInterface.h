#pragma once

// A list of downloadable files, as a catalogue reads it.

#include <algorithm>
#include <vector>

#include "content/dlc/DLCFile.h"
#include "content/dlc/ManifestType.h"

namespace Veskar::Core::DLCService {

struct IDLCFileManifestInterface {
    virtual ~IDLCFileManifestInterface() = default;

    virtual std::string GetAssetId() const = 0;
    virtual const std::string& GetSourceURL() const = 0;
    virtual std::string GetChecksumKey() const = 0;
    /// Bytes.
    virtual std::int64_t GetDownloadSize() const = 0;
    virtual DLCFile::Type GetDLCFileType() const = 0;
    virtual bool IsValid() const = 0;
};

struct IDLCManifestInterface {
    virtual ~IDLCManifestInterface() = default;

    virtual ManifestType GetManifestType() const = 0;
    /// The entries live as long as the manifest.
    virtual std::vector<const IDLCFileManifestInterface*> GetAssetList() const = 0;
    virtual bool ContainsDLCFileManifest(const std::string& sourceURL) const = 0;
};

// The last two, for a manifest that keeps its entries in a list.

template <class Entry>
std::vector<const IDLCFileManifestInterface*> AssetListOf(const std::vector<Entry>& entries) {
    std::vector<const IDLCFileManifestInterface*> list;
    for (const Entry& entry : entries) list.push_back(&entry);
    return list;
}

template <class Entry>
bool ContainsSourceURL(const std::vector<Entry>& entries, const std::string& sourceURL) {
    return std::ranges::find(entries, sourceURL, &Entry::GetSourceURL) != entries.end();
}

}  // namespace Veskar::Core::DLCService
