#pragma once

// Compresses user data and messages to other devices: texts with GZip and Base64, binary data with raw Deflate
namespace Compressing {
class Compression {
public:
    static Task<std::string> Zip(std::string a_text);
    static Task<std::string> Unzip(std::string a_packed); // the task fails if the text is not compressed
    static std::string CompressBytes(std::string_view a_bytes);
    // throws `std::invalid_argument` if the data are not a Deflate stream
    static std::string DecompressBytes(std::string_view a_bytes);
};
} // namespace Compressing
