#pragma once

// AES-256 in CBC mode with PKCS#7 padding, all texts but the first in Base64. Only for partners who ask for it: nothing tells a
// changed text from a true one. What the game keeps for itself is sealed with Seal. Nothing for a key of another length.
std::optional<std::string> EncryptCbc(std::string_view text, const std::string& key, const std::string& vector);
