#include <openssl/evp.h>
#include <zlib.h>

#include "platform/storage/Storage.h"

namespace {
constexpr size_t LargestText = 64 << 20; // some of it comes from other devices
constexpr int GZip = 15 + 16, Raw = -15;

std::optional<std::string> Inflated(std::string_view bytes, int window) {
    z_stream stream{};
    if (inflateInit2(&stream, window) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string text;
    std::array<char, 1 << 15> part;
    int state = Z_OK;
    while (state == Z_OK && text.size() <= LargestText) {
        stream.next_out = reinterpret_cast<Bytef*>(part.data());
        stream.avail_out = part.size();
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(part.data(), part.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    return state == Z_STREAM_END && text.size() <= LargestText ? std::optional(std::move(text)) : std::nullopt;
}
} // namespace

std::string Pack(std::string_view text) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GZip, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
    std::string bytes(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_out = static_cast<uInt>(bytes.size());
    deflate(&stream, Z_FINISH);
    bytes.resize(stream.total_out);
    deflateEnd(&stream);
    std::string packed(4 * ((bytes.size() + 2) / 3) + 1, '\0');
    packed.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(packed.data()),
                                  reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size())));
    return packed;
}

std::optional<std::string> Unpack(std::string_view packed) {
    if (packed.empty() || packed.size() % 4) return {};
    std::string bytes(packed.size() / 4 * 3, '\0');
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(packed.data()), static_cast<int>(packed.size()));
    if (size < 0) return {};
    bytes.resize(size - std::min<size_t>(2, packed.size() - packed.find_last_not_of('=') - 1)); // what stands for no bytes
    return Inflated(bytes, GZip);
}

std::optional<std::string> Inflate(std::string_view bytes) { return Inflated(bytes, Raw); }

std::string Md5(std::string_view bytes) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, EVP_md5(), nullptr);
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}
