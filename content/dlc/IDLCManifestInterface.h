#pragma once

// A list of downloadable files, as a catalogue reads it.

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

}  // namespace Veskar::Core::DLCService
