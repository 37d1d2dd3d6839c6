#pragma once
#include "data/EncrytionKeys.h"

// Seals texts that must not be read or changed outside the game. The key is random, made at the first start and kept in a file
// that only this user can read; every text has its own random vector.
class StringCipher {
public:
    StringCipher(); // with this installation's key
    explicit StringCipher(EncrytionKeys a_keys);
    std::string EncryptString(std::string_view a_text) const;
    std::optional<std::string> DecryptString(std::string_view a_text) const; // nothing for what this key did not seal
    const EncrytionKeys& Keys() const { return m_encrytionKeysData; }

private:
    EncrytionKeys m_encrytionKeysData;
};
