#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include "platform/storage/Base64.h"
#include "platform/storage/Storage.h"

namespace {
constexpr size_t MaxInflatedSize = 64 << 20; // bytes; limited, because a text from another device could otherwise fill the memory
constexpr int GZipWindowBits = 15 + 16, RawWindowBits = -15;

std::optional<std::string> Inflated(std::string_view bytes, int window, size_t longest = MaxInflatedSize) {
    z_stream stream{};
    if (inflateInit2(&stream, window) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string text;
    std::array<char, 1 << 15> part;
    int state = Z_OK;
    while (state == Z_OK && text.size() <= longest) {
        stream.next_out = reinterpret_cast<Bytef*>(part.data());
        stream.avail_out = part.size();
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(part.data(), part.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    return state == Z_STREAM_END && text.size() <= longest ? std::optional(std::move(text)) : std::nullopt;
}

std::string Deflated(std::string_view bytes, int windowBits, int end = Z_FINISH) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, windowBits, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::string out(deflateBound(&stream, bytes.size()) + 16, '\0'); // 16: for the end of a piece
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(out.data());
    stream.avail_out = static_cast<uInt>(out.size());
    deflate(&stream, end);
    out.resize(stream.total_out);
    deflateEnd(&stream);
    return out;
}
} // namespace

std::string ToBase64(std::string_view bytes) {
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
    text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size())));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    if (text.size() % 4) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (size < 0) return {};
    const size_t last = text.find_last_not_of('=');
    const size_t padding = last == std::string_view::npos ? 0 : text.size() - last - 1; // padding characters stand for no bytes
    if (padding > 2) return {};
    bytes.resize(static_cast<size_t>(size) - padding);
    return bytes;
}

std::string CompressToBase64(std::string_view text) { return ToBase64(Deflated(text, GZipWindowBits)); }

std::optional<std::string> DecompressBase64(std::string_view packed) {
    const auto bytes = packed.empty() ? std::nullopt : FromBase64(packed);
    return bytes ? Inflated(*bytes, GZipWindowBits) : std::nullopt;
}

std::string Deflate(std::string_view bytes) { return Deflated(bytes, RawWindowBits); }
std::string DeflatePiece(std::string_view bytes) { return Deflated(bytes, RawWindowBits, Z_FULL_FLUSH); }
std::optional<std::string> Inflate(std::string_view bytes, size_t longest) { return Inflated(bytes, RawWindowBits, longest); }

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

namespace {
constexpr int NonceSize = 12, TagSize = 16;
struct CipherContext {
    EVP_CIPHER_CTX* Context = EVP_CIPHER_CTX_new();
    ~CipherContext() { EVP_CIPHER_CTX_free(Context); }
};
unsigned char* Bytes(std::string& text, size_t from = 0) { return reinterpret_cast<unsigned char*>(text.data()) + from; }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
} // namespace

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("there are no random bytes");
    return bytes;
}

std::string Encrypt(std::string_view text, const std::string& key) {
    if (key.size() != CipherKeySize) throw std::invalid_argument("the key has the wrong size");
    // the result consists of the nonce, the authentication tag and the encrypted text
    std::string sealed = RandomBytes(NonceSize);
    sealed.resize(NonceSize + TagSize + text.size());
    const CipherContext cipher;
    int size = 0;
    EVP_EncryptInit_ex(cipher.Context, EVP_aes_256_gcm(), nullptr, Bytes(std::string_view(key)), Bytes(sealed));
    EVP_EncryptUpdate(cipher.Context, Bytes(sealed, NonceSize + TagSize), &size, Bytes(text), static_cast<int>(text.size()));
    EVP_EncryptFinal_ex(cipher.Context, Bytes(sealed, NonceSize + TagSize) + size, &size);
    EVP_CIPHER_CTX_ctrl(cipher.Context, EVP_CTRL_GCM_GET_TAG, TagSize, Bytes(sealed, NonceSize));
    return ToBase64(sealed);
}

std::optional<std::string> Decrypt(std::string_view sealed, const std::string& key) {
    auto bytes = FromBase64(sealed);
    if (!bytes || bytes->size() < NonceSize + TagSize || key.size() != CipherKeySize) return {};
    std::string text(bytes->size() - NonceSize - TagSize, '\0');
    const CipherContext cipher;
    int size = 0;
    EVP_DecryptInit_ex(cipher.Context, EVP_aes_256_gcm(), nullptr, Bytes(std::string_view(key)), Bytes(*bytes));
    EVP_DecryptUpdate(cipher.Context, Bytes(text), &size, Bytes(*bytes, NonceSize + TagSize), static_cast<int>(text.size()));
    EVP_CIPHER_CTX_ctrl(cipher.Context, EVP_CTRL_GCM_SET_TAG, TagSize, Bytes(*bytes, NonceSize));
    if (EVP_DecryptFinal_ex(cipher.Context, Bytes(text) + size, &size) != 1) return {};
    return text;
}
