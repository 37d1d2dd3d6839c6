/*
 * Holds the key of this installation and encrypts and decrypts texts with it. The key comes from a
 * saved file or, failing that, is drawn at random and saved for the next start.
 */
#include "data/StringCipher.h"

#include "data/SerializedSave.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

DESCRIBE(EncrytionKeys, keys, iv)

StringCipher::StringCipher() {
    static constexpr const char* m_strFileName = "Encrytion122.dat";
    std::shared_ptr<EncrytionKeys> kept;
    SerializedSave::Load(m_strFileName, kept);
    // `kept` is still null if the file is missing or damaged. A key of the wrong length is also
    // replaced, and texts encrypted with a replaced key can no longer be decrypted.
    if (kept && kept->keys.size() == CipherKeySize) {
        m_encrytionKeysData = *kept;
        return;
    }
    const std::string key = RandomBytes(CipherKeySize);
    m_encrytionKeysData.keys.assign(key.begin(), key.end());
    SerializedSave::Save(m_strFileName, m_encrytionKeysData);
}

StringCipher::StringCipher(EncrytionKeys a_keys) : m_encrytionKeysData(std::move(a_keys)) {}

std::string StringCipher::EncryptString(std::string_view a_text) const {
    return Encrypt(a_text, {m_encrytionKeysData.keys.begin(), m_encrytionKeysData.keys.end()});
}
std::optional<std::string> StringCipher::DecryptString(std::string_view a_text) const {
    return Decrypt(a_text, {m_encrytionKeysData.keys.begin(), m_encrytionKeysData.keys.end()});
}
