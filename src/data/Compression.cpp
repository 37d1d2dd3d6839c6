#include "data/Compression.h"

#include "platform/storage/Storage.h"

Task<std::string> Compressing::Compression::Zip(std::string a_text) { co_return CompressToBase64(a_text); }

// A text that is not compressed is not logged as an error, because callers handle it: older versions stored plain text.
Task<std::string> Compressing::Compression::Unzip(std::string a_packed) {
    TaskCompletionSource<std::string> source;
    if (auto text = DecompressBase64(a_packed))
        source.Finish(std::move(*text));
    else
        source.Fail(std::make_exception_ptr(std::invalid_argument("the text is not packed")));
    return source.Result();
}

std::string Compressing::Compression::CompressBytes(std::string_view a_bytes) { return Deflate(a_bytes); }

std::string Compressing::Compression::DecompressBytes(std::string_view a_bytes) {
    auto bytes = Inflate(a_bytes);
    if (!bytes) throw std::invalid_argument("these bytes are no Deflate stream");
    return std::move(*bytes);
}
