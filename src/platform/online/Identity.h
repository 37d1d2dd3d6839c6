// The identity of a program at the message servers: an Ed25519 key derived from a secret. Others know a device by its public
// key, and the servers let it publish and subscribe under that name only.
#pragma once

typedef struct evp_pkey_st EVP_PKEY;

namespace Online {
enum class NatsKeyKind : unsigned char { Account = 0, Operator = 14 << 3, User = 20 << 3 };

class Identity {
public:
    Identity(NatsKeyKind kind, std::string_view secret);
    std::string Sign(std::string_view text) const;
    // Makes a signed JWT for the message servers. `claims` is JSON, the value of "nats" in the token.
    std::string Token(const std::string& subject, const std::string& claims) const;
    std::string PublicKey; // as text, in the form that the NATS servers use

private:
    std::shared_ptr<EVP_PKEY> Key;
};
bool IsDevicePublicKey(std::string_view name);
// `devicePublicKey` is the public key of a device, `signature` has hexadecimal digits.
bool IsSignedBy(const std::string& devicePublicKey, std::string_view text, const std::string& signature);
std::string ToHex(std::string_view bytes);

class Credentials {
public:
    // For a player's device; `secret` is the credential that the device has stored.
    static Credentials OfDevice(std::string_view secret);
    // For a worker, the program that answers the devices' requests on a server. `workerId` distinguishes workers with the same
    // secret.
    static Credentials OfWorker(const std::string& secret, const std::string& workerId);
    // Returns the JWT with the public key and the permissions. It need not be secret, because the servers also demand a
    // signature.
    std::string Token() const;
    // Signs the random text that a server sends, to prove that this program has the private key.
    std::string SignNonce(std::string_view nonce) const;
    Identity User, Role;
};

// Returns the part of a message server's configuration that says who may publish and subscribe to what. The same secret gives the
// same text on every machine.
std::string MessageServerPermissionsConfig(const std::string& secret);
} // namespace Online
