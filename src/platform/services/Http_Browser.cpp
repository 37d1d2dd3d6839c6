#include <emscripten.h>

#include <nlohmann/json.hpp>

#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"

namespace {
struct Request {
    TaskCompletionSource<HttpResponse> Result;
    std::string Body; // the response's body
};
} // namespace

extern "C" EMSCRIPTEN_KEEPALIVE char* AllocateResponse(Request* request, size_t size) {
    request->Body.resize(size);
    return request->Body.data();
}
// Called by the script in `Fetch`. The response reaches the game in the next frame.
extern "C" EMSCRIPTEN_KEEPALIVE void OnResponse(Request* request, int status) {
    ServiceRequestQueue::Enqueue([result = request->Result, reply = HttpResponse{status, std::move(request->Body)}]() mutable {
        result.Finish(std::move(reply));
    });
    delete request;
}

// clang-format off
EM_JS(void, Fetch, (void* request, const char* url, const char* fetchOptions, const char* body, size_t size), {
    const maxSize = 16 << 20, timeoutMilliseconds = 10000;
    const abortController = new AbortController();
    const timer = setTimeout(() => abortController.abort(), timeoutMilliseconds);
    const options = Object.assign(JSON.parse(UTF8ToString(fetchOptions)), { signal: abortController.signal });
    if (size) options.body = HEAPU8.slice(body, body + size);
    const read = async () => {
        const reply = await fetch(UTF8ToString(url), options);
        const parts = [];
        let length = 0;
        for (const reader = reply.body && reply.body.getReader(); reader;) {
            const { done, value } = await reader.read();
            if (done) break;
            if ((length += value.length) > maxSize) throw new Error("too long");
            parts.push(value);
        }
        let position = _AllocateResponse(request, length);
        for (const part of parts) {
            HEAPU8.set(part, position);
            position += part.length;
        }
        return reply.status;
    };
    read().catch(() => 0).then(status => {
        abortController.abort(); // stops the download of a response that is too long
        clearTimeout(timer);
        _OnResponse(request, status);
    });
})
// clang-format on

Task<HttpResponse> Http(std::string method, std::string address, Texts headers, std::string body) {
    auto* const request = new Request; // deleted by `OnResponse`
    const Task<HttpResponse> result = request->Result.Result();
    if (!address.starts_with("http://") && !address.starts_with("https://")) {
        OnResponse(request, 0);
        return result;
    }
    const nlohmann::json fetchOptions{{"method", method}, {"headers", headers}, {"credentials", "omit"}, {"cache", "no-store"}};
    Fetch(request, address.c_str(), fetchOptions.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace).c_str(),
          body.data(), body.size());
    return result;
}
