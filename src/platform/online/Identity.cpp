#include "platform/online/Identity.h"

#include <openssl/evp.h>

namespace Online {
namespace {
std::string Sha256(std::string_view text) {
    std::array<unsigned char, 32> digest;
    EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return {digest.begin(), digest.end()};
}
// Writes bytes as base16, base32 or base64 text (4, 5 or 6 bits for each letter), without padding.
std::string Encode(std::string_view bytes, int bits, const char* alphabet) {
    std::string text;
    unsigned held = 0;
    int count = 0;
    for (const char byte : bytes) {
        held = held << 8 | static_cast<unsigned char>(byte);
        for (count += 8; count >= bits; count -= bits) text += alphabet[held >> (count - bits) & ((1u << bits) - 1)];
    }
    if (count) text += alphabet[held << (bits - count) & ((1u << bits) - 1)];
    return text;
}
std::string EncodeBase64Url(std::string_view text) {
    return Encode(text, 6, "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_");
}
constexpr const char* Base32Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567";

// Returns a key in the text form that the NATS servers use: its kind, its 32 bytes and a CRC-16 (XMODEM, low byte first), in
// base32.
std::string EncodeNatsKey(NatsKeyKind kind, std::string_view key) {
    std::string bytes(1, static_cast<char>(kind));
    bytes += key;
    unsigned crc = 0;
    for (const char byte : bytes) {
        crc ^= static_cast<unsigned>(static_cast<unsigned char>(byte)) << 8u;
        for (int i = 0; i < 8; ++i) crc = (crc << 1 ^ (crc & 0x8000 ? 0x1021 : 0)) & 0xffff;
    }
    bytes += static_cast<char>(crc & 255);
    bytes += static_cast<char>(crc >> 8);
    return Encode(bytes, 5, Base32Alphabet);
}

// All programs of the game share one NATS account. Its name is not a real public key: nobody has the private key, so it cannot
// leak.
const std::string& NatsAccountName() {
    static const std::string name = EncodeNatsKey(NatsKeyKind::Account, Sha256("cricket"));
    return name;
}
// The key that signs the tokens of all players' devices. It need not be secret: such a token only lets a device publish and
// subscribe under its own name.
const Identity& DeviceTokenSigningKey() {
    static const Identity role(NatsKeyKind::Account, "cricket device");
    return role;
}
Identity WorkerTokenSigningKey(const std::string& secret) { return {NatsKeyKind::Account, secret + " worker"}; }
} // namespace

Identity::Identity(NatsKeyKind kind, std::string_view secret)
    : Key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, reinterpret_cast<const unsigned char*>(Sha256(secret).data()),
                                       32),
          &EVP_PKEY_free) {
    std::array<unsigned char, 32> key{};
    size_t size = key.size();
    if (!Key || EVP_PKEY_get_raw_public_key(Key.get(), key.data(), &size) != 1) throw std::runtime_error("no key can be made");
    PublicKey = EncodeNatsKey(kind, {reinterpret_cast<const char*>(key.data()), key.size()});
}
std::string Identity::Sign(std::string_view text) const {
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    std::array<unsigned char, 64> signature{};
    size_t size = signature.size();
    if (EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, Key.get()) != 1 ||
        EVP_DigestSign(context.get(), signature.data(), &size, reinterpret_cast<const unsigned char*>(text.data()),
                       text.size()) != 1)
        throw std::runtime_error("nothing can be signed");
    return {signature.begin(), signature.end()};
}
std::string Identity::Token(const std::string& subject, const std::string& claims) const {
    const std::string text =
        EncodeBase64Url(R"({"typ":"JWT","alg":"ed25519-nkey"})") + "." +
        EncodeBase64Url(R"({"iss":")" + PublicKey + R"(","sub":")" + subject + R"(","nats":)" + claims + "}");
    return text + "." + EncodeBase64Url(Sign(text));
}
bool IsDevicePublicKey(std::string_view name) {
    return name.size() == 56 && name[0] == 'U' && name.find_first_not_of(Base32Alphabet) == std::string_view::npos;
}
std::string ToHex(std::string_view bytes) { return Encode(bytes, 4, "0123456789abcdef"); }
bool IsSignedBy(const std::string& devicePublicKey, std::string_view text, const std::string& signature) {
    const auto decode = [](std::string_view written, int bits, std::string_view alphabet) {
        std::string bytes;
        unsigned held = 0;
        int count = 0;
        for (const char letter : written) {
            const size_t value = alphabet.find(letter);
            if (value == std::string_view::npos) return std::string();
            held = held << bits | static_cast<unsigned>(value);
            if ((count += bits) >= 8) bytes += static_cast<char>(held >> (count -= 8) & 255);
        }
        return bytes;
    };
    if (!IsDevicePublicKey(devicePublicKey)) return false;
    const std::string key = decode(devicePublicKey, 5, Base32Alphabet).substr(1, 32),
                      bytes = decode(signature, 4, "0123456789abcdef");
    const auto raw = [](const auto& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> known(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, raw(key), 32), &EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    return known && bytes.size() == 64 && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, known.get()) == 1 &&
           EVP_DigestVerify(context.get(), raw(bytes), bytes.size(), raw(text), text.size()) == 1;
}

Credentials Credentials::OfDevice(std::string_view secret) {
    return {Identity(NatsKeyKind::User, secret), DeviceTokenSigningKey()};
}
Credentials Credentials::OfWorker(const std::string& secret, const std::string& workerId) {
    return {Identity(NatsKeyKind::User, secret + " worker " + workerId), WorkerTokenSigningKey(secret)};
}
std::string Credentials::Token() const {
    return Role.Token(User.PublicKey, R"({"type":"user","version":2,"issuer_account":")" + NatsAccountName() + "\"}");
}
std::string Credentials::SignNonce(std::string_view nonce) const { return EncodeBase64Url(User.Sign(nonce)); }

std::string MessageServerPermissionsConfig(const std::string& secret) {
    const Identity owner(NatsKeyKind::Operator, secret + " operator");
    const std::string unlimited = R"("subs":-1,"data":-1,"payload":-1)", few = R"("subs":20,"data":-1,"payload":-1)";
    const auto role = [](const std::string& key, const char* name, const char* publish, const char* subscribe,
                         const std::string& limits) {
        return R"({"kind":"user_scope","key":")" + key + R"(","role":")" + name + R"(","template":{"pub":{"allow":[)" + publish +
               R"(]},"sub":{"allow":[)" + subscribe + "]}," + limits + "}}";
    };
    const std::string game =
        owner.Token(NatsAccountName(),
                    R"({"type":"account","version":2,"limits":{"imports":-1,"exports":-1,"wildcards":true,"conn":-1,"leaf":-1,)" +
                        unlimited + R"(},"signing_keys":[)" +
                        role(DeviceTokenSigningKey().PublicKey, "device", R"("ask.{{subject()}}.>","to.*.{{subject()}}.>")",
                             R"("to.{{subject()}}.>")", few) +
                        "," +
                        role(WorkerTokenSigningKey(secret).PublicKey, "worker", R"("to.*.server.>")",
                             R"("ask.>","to.{{subject()}}.>")", unlimited) +
                        "]}");
    return "operator: " + owner.Token(owner.PublicKey, R"({"type":"operator","version":2})") +
           "\nresolver: MEMORY\nresolver_preload: { " + NatsAccountName() + ": " + game + " }\n";
}
} // namespace Online
