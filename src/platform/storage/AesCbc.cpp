#include "platform/storage/AesCbc.h"
#include <openssl/evp.h>

namespace {
std::string FromBase64(const std::string& text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    if (text.empty() || text.size() % 4) return {};
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (size < 0) return {};
    bytes.resize(static_cast<size_t>(size) - static_cast<size_t>(std::ranges::count(text.substr(text.size() - 2), '=')));
    return bytes;
}
} // namespace

std::optional<std::string> EncryptCbc(std::string_view text, const std::string& key, const std::string& vector) {
    const std::string secret = FromBase64(key), start = FromBase64(vector);
    if (secret.size() != 32 || start.size() != 16) return std::nullopt;
    const auto bytes = [](const std::string& of) { return reinterpret_cast<const unsigned char*>(of.data()); };
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    std::vector<unsigned char> sealed(text.size() + 32);
    int size = 0, last = 0;
    EVP_EncryptInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, bytes(secret), bytes(start));
    EVP_EncryptUpdate(context.get(), sealed.data(), &size, reinterpret_cast<const unsigned char*>(text.data()),
                      static_cast<int>(text.size()));
    EVP_EncryptFinal_ex(context.get(), sealed.data() + size, &last);
    std::string result((static_cast<size_t>(size + last) + 2) / 3 * 4 + 1, '\0');
    result.resize(
        static_cast<size_t>(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(result.data()), sealed.data(), size + last)));
    return result;
}
