#pragma once

// The save cipher's secret, made on this device.
struct EncrytionKeys {
    std::vector<uint8_t> keys, iv;
};
