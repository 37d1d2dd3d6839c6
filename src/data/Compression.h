#pragma once

// What goes into user data or to another device: texts as GZip in Base64, bytes as raw Deflate.
namespace Compressing {
class Compression {
public:
    static Task<std::string> Zip(std::string a_text);
    static Task<std::string> Unzip(std::string a_packed); // fails for a text that is not packed
    static std::string CompressBytes(std::string_view a_bytes);
    static std::string DecompressBytes(std::string_view a_bytes); // throws for what is no Deflate stream
};
} // namespace Compressing
