#pragma once

// Private to this folder: undoes the "gzip" or "deflate" of an answer's body, piece by piece. libcurl could, but it
// takes a stream that stops halfway for a whole one.

#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/Orvane.h"

struct z_stream_s;

namespace Orvane {

class Inflater {
public:
    using Sink = std::function<bool(std::string_view)>;

    static bool Knows(std::string_view encoding);

    Inflater();
    ~Inflater();

    /// False when the bytes are damaged, or the sink wants no more.
    [[nodiscard]] bool Take(std::string_view bytes, const Sink& sink);
    /// The stream has ended, and its checksum was right.
    bool IsWhole() const { return _isWhole; }

private:
    std::unique_ptr<z_stream_s> _stream;  // made at the first byte, which tells the form
    bool _isWhole = false;
};

}  // namespace Orvane
