#pragma once
#include "data/EncrytionKeys.h"

// Encrypts texts that must not be read or changed outside the game. The key is random. It is created at the first start and
// stored in a file that only this user can read. Each text gets its own initialisation vector.
class StringCipher {
public:
    StringCipher(); // uses the key of this installation
    explicit StringCipher(EncrytionKeys a_keys);
    std::string EncryptString(std::string_view a_text) const;
    // returns nothing if the text was not encrypted with this key
    std::optional<std::string> DecryptString(std::string_view a_text) const;
    const EncrytionKeys& Keys() const { return m_encrytionKeysData; }

private:
    EncrytionKeys m_encrytionKeysData;
};
