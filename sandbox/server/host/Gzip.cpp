/*
 * Packs bytes in memory into one complete gzip stream, in a single pass of zlib that favours speed
 * over size.
 */
#include "sandbox/server/host/Gzip.h"

#include <zlib.h>

#include <stdexcept>

namespace sandbox {

std::string packGzip(std::string_view bytes) {
    constexpr int kAsGzip = 16 + MAX_WBITS;  // 16 more than the size of the window asks for gzip's header
    constexpr int kUsualMemory = 8;
    z_stream stream{};
    int result = deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, kAsGzip, kUsualMemory, Z_DEFAULT_STRATEGY);
    if (result != Z_OK) throw std::bad_alloc();
    // Room for the worst case, even bytes that don't shrink, so that one deflate() with Z_FINISH
    // reaches the end without a loop.
    std::string packed(deflateBound(&stream, bytes.size()), 0);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}  // namespace sandbox
