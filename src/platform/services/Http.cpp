#include <curl/curl.h>

#include "platform/core/Engine.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"

namespace {
struct Request {
    CURL* Handle = nullptr;
    curl_slist* Headers = nullptr;
    std::string RequestBody, ResponseBody;
    TaskCompletionSource<HttpResponse> Result;
    ~Request() {
        curl_slist_free_all(Headers);
        curl_easy_cleanup(Handle);
    }
};
constexpr size_t MaxResponseSize = 16 << 20;

CURLM* Transfers() {
    static CURLM* const transfers = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }();
    return transfers;
}
std::vector<std::unique_ptr<Request>> Requests;

size_t AppendToResponseBody(char* bytes, size_t size, size_t count, void* request) {
    std::string& received = static_cast<Request*>(request)->ResponseBody;
    if (received.size() + size * count > MaxResponseSize) return 0;
    received.append(bytes, size * count);
    return size * count;
}

[[maybe_unused]] const bool UpdatesHttpTransfers = OnFramePhase(FramePhase::Services, 1, [](float) {
    if (Requests.empty()) return;
    int running = 0, left = 0;
    curl_multi_perform(Transfers(), &running);
    while (const CURLMsg* message = curl_multi_info_read(Transfers(), &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const auto found = std::find_if(Requests.begin(), Requests.end(),
                                        [&](const auto& request) { return request->Handle == message->easy_handle; });
        if (found == Requests.end()) continue;
        const auto request = std::move(*found);
        Requests.erase(found);
        long status = 0;
        if (message->data.result == CURLE_OK) curl_easy_getinfo(request->Handle, CURLINFO_RESPONSE_CODE, &status);
        curl_multi_remove_handle(Transfers(), request->Handle);
        request->Result.Finish(HttpResponse{static_cast<int>(status), std::move(request->ResponseBody)});
    }
});
} // namespace

Task<HttpResponse> Http(std::string method, std::string address, Texts headers, std::string body) {
    auto request = std::make_unique<Request>();
    const Task<HttpResponse> result = request->Result.Result();
    if (address.empty()) {
        ServiceRequestQueue::Enqueue([source = request->Result]() mutable { source.Finish(HttpResponse{}); });
        return result;
    }
    CURL* const handle = request->Handle = curl_easy_init();
    request->RequestBody = std::move(body);
    for (const auto& [name, value] : headers)
        request->Headers = curl_slist_append(request->Headers, (name + ": " + value).c_str());
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, method.c_str());
    curl_easy_setopt(handle, CURLOPT_NOBODY, method == "HEAD" ? 1L : 0L);
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, request->Headers);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, 10L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &AppendToResponseBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, request.get());
    if (!request->RequestBody.empty()) {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request->RequestBody.data());
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(request->RequestBody.size()));
    }
    curl_multi_add_handle(Transfers(), handle);
    Requests.push_back(std::move(request));
    return result;
}
