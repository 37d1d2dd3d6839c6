#pragma once

// The secret key with which `StringCipher` encrypts texts; it is created on this device.
struct EncrytionKeys {
    std::vector<uint8_t> keys, iv;
};
