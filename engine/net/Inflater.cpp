/*
 * Unpacks a compressed body with zlib as its bytes arrive, and passes the plain bytes to a sink in
 * pieces of at most 16384. The zlib state lives on between calls of Take, so a piece may end
 * anywhere in the stream.
 */
#include "engine/net/Inflater.h"

#define ZLIB_CONST
#include <zlib.h>

#include "engine/base/Text.h"

namespace Orvane {
namespace {

constexpr int k_gzipOrZlibHeader = MAX_WBITS + 32;
constexpr int k_noHeader = -MAX_WBITS;

/// Some servers send "deflate" without the header that belongs to it.
int FormOf(unsigned char firstByte) {
    const bool isGzip = firstByte == 0x1F;
    // The low four bits of a zlib header name the method: 0x78 & 0x0F is 8, which is Z_DEFLATED.
    const bool isZlib = (firstByte & 0x0F) == Z_DEFLATED;
    return isGzip || isZlib ? k_gzipOrZlibHeader : k_noHeader;
}

}  // namespace

bool Inflater::Knows(std::string_view encoding) {
    const std::string name = ToLower(encoding);
    return name == "gzip" || name == "x-gzip" || name == "deflate";
}

// Defined here, as unique_ptr needs the whole z_stream type, which the header merely declares.
Inflater::Inflater() = default;

Inflater::~Inflater() {
    if (_stream) inflateEnd(_stream.get());
}

bool Inflater::Take(std::string_view bytes, const Sink& sink) {
    if (bytes.empty()) return true;
    if (!_stream) {
        _stream = std::make_unique<z_stream>();
        if (inflateInit2(_stream.get(), FormOf(bytes.front())) != Z_OK) return false;
    }

    z_stream& stream = *_stream;
    stream.next_in = reinterpret_cast<const Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    do {
        if (_isWhole) inflateReset(&stream);  // gzip streams may follow each other

        char plain[16384];
        stream.next_out = reinterpret_cast<Bytef*>(plain);
        stream.avail_out = sizeof(plain);
        const int result = inflate(&stream, Z_NO_FLUSH);
        // Z_BUF_ERROR means no progress, not damage: it comes when the last round filled the
        // buffer exactly and nothing was left.
        if (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR) return false;
        _isWhole = result == Z_STREAM_END;
        if (!sink({plain, sizeof(plain) - stream.avail_out})) return false;
    } while (stream.avail_in > 0 || (stream.avail_out == 0 && !_isWhole));
    return true;
}

}  // namespace Orvane
