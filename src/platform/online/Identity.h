// The identity of a program at the message servers: an Ed25519 key derived from a secret. Others know a device by its public
// key, and the servers let it publish and subscribe under that name only.
#pragma once

typedef struct evp_pkey_st EVP_PKEY;

namespace Online {
enum class KeyKind : unsigned char { Account = 0, Operator = 14 << 3, User = 20 << 3 };

class Identity {
public:
    Identity(KeyKind kind, std::string_view secret);
    std::string Sign(std::string_view text) const;
    std::string Token(const std::string& subject, const std::string& claims) const; // claims: what stands under "nats"
    std::string Name;                                                               // the public key, as the servers write it

private:
    std::shared_ptr<EVP_PKEY> Key;
};
bool IsDeviceName(std::string_view name);
bool IsSignedBy(const std::string& name, std::string_view text, const std::string& signature); // in hexadecimal digits
std::string Hexadecimal(std::string_view bytes);

class Credentials {
public:
    static Credentials OfDevice(std::string_view secret);                             // the player's
    static Credentials OfWorker(const std::string& secret, const std::string& which); // the servers'
    std::string Token() const;                       // a JWT that grants its role; it is no secret
    std::string Proof(std::string_view nonce) const; // the signed nonce of a server
    Identity Self, Role;
};

// The part of a message server's configuration that says who may do what; the same secret gives the same text everywhere.
std::string ServerRules(const std::string& secret);
} // namespace Online
