#pragma once

#include <cstdint>
#include <optional>

namespace Veskar::Framework::Consent {

/// What the consent popup needs of whoever downloads content.
struct IRemainingDownload {
    virtual ~IRemainingDownload() = default;

    /// Bytes, over all packs, the partly loaded ones included. None while that is not known.
    virtual std::optional<std::int64_t> TryGetRemainingDownloadSize() = 0;
};

}  // namespace Veskar::Framework::Consent
