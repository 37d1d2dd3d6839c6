#pragma once

// Encrypts with AES-256 in CBC mode and PKCS#7 padding. Key, initialisation vector and result are in Base64. Only for outside
// services that expect this format: this mode does not reveal whether a text was changed. The game's own data uses `Encrypt`.
// Returns nothing if the key or the vector has the wrong length.
std::optional<std::string> EncryptCbc(std::string_view text, const std::string& key, const std::string& vector);
