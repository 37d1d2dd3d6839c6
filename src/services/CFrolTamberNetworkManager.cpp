/*
 * Sends the player's requests to the partner and hands each reply to the object that stands for
 * this kind of request. A call object registers itself in `Start`; the manager then finds it by
 * its enum value, and `Send` posts the body and ends in `APICallCompleted` or
 * `APICallCompletedWithError`, which derived classes override. Tokens that these overrides store
 * in the manager are the bodies of later requests, so `StoreAuthLogin`, `FetchTamberGold` and
 * `EventCreditTamberGold` need a token first.
 */
#include "services/CFrolTamberNetworkManager.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/services/Services.h"
#include "platform/storage/AesCbc.h"
#include "services/PlayfabManager.h"
#include <fmt/format.h>

Ref<CFrolTamberNetworkManager> CFrolTamberNetworkManager::NetworkManager;

namespace {
struct GameData {
    std::string gamerId;
};
struct PromoCodeRequest {
    std::string gamerId, eventName;
};
// The partner's responses decide how much cash the player gets, so nobody else may be able to send them. Unencrypted addresses
// are only allowed on this machine, for tests.
bool IsSecureAddress(const std::string& address) {
    return address.starts_with("https://") || address.starts_with("http://127.0.0.1:");
}
} // namespace

void CFrolTamberNetworkCall::Start() {
    if (!m_NetworkManager) m_NetworkManager = CFrolTamberNetworkManager::Instance();
    if (!m_NetworkManager) return DebugUtils::Log("Network manager is null....");
    auto& all = m_NetworkManager->m_AllNetworkCall;
    // An object that starts twice must not be listed twice. One that found no manager above stays
    // out of the list.
    if (!std::ranges::count(all, Ref<CFrolTamberNetworkCall>(this))) all.push_back(this);
}
Task<> CFrolTamberNetworkCall::Send(std::string address, std::string body) {
    if (!IsSecureAddress(address)) {
        DebugUtils::Error("The partner's service needs an address with https");
        // Derived classes see a refused address as a failed request with an empty text.
        co_return APICallCompletedWithError("");
    }
    // This reference is only read before the coroutine waits. After the wait only `self` is used,
    // and only if it still refers to an object.
    const auto& manager = *m_NetworkManager;
    const Ref<CFrolTamberNetworkCall> self(this);
    const HttpResponse reply =
        co_await Http("POST", std::move(address),
                      {{"content-Type", "text/plain"},
                       {"appiv", manager.UseLive ? manager.Keys.production_secret : manager.Keys.staging_secret},
                       {"timestamp", DateTime::Utc().Format("MM/dd/yyyy HH:mm:ss")}},
                      CFrolTamberNetworkManager::PercentEncode(body));
    if (self) self->DataReceivedFromServer(reply);
}
void CFrolTamberNetworkCall::DataReceivedFromServer(const HttpResponse& reply) {
    // A status of 0 counts as a failure like 400 and above, whereas a redirect such as 302 counts
    // as completed. Whether the partner has accepted the request is decided later, from the `code`
    // in the body.
    if (reply.Status == 0 || reply.Status >= 400)
        APICallCompletedWithError(reply.Body);
    else
        APICallCompleted(reply.Body);
}
void CFrolTamberNetworkCall::APICallCompleted(const std::string&) {} // responses are not logged, because they may contain tokens
void CFrolTamberNetworkCall::APICallCompletedWithError(const std::string&) {
    DebugUtils::Log("The partner did not answer " + NameOf(m_NetworkCall));
}

Ref<CFrolTamberNetworkCall> CFrolTamberNetworkManager::GetNetworkCallById(eNetworkCall call) const {
    for (const auto& known : m_AllNetworkCall)
        if (known && known->m_NetworkCall == call) return known;
    return {};
}
// Does nothing, and calls no callback, if no address is configured or no object is registered for
// the call. `path` is appended directly to the address and so begins with a slash; an empty one
// selects the object's own URL.
void CFrolTamberNetworkManager::SendRequest(eNetworkCall call, const std::string& path, std::string body) {
    const auto request = IsConfigured() ? GetNetworkCallById(call) : Ref<CFrolTamberNetworkCall>();
    if (request) request->Send(path.empty() ? request->GetURL() : m_ServiceAddress + path, std::move(body));
}
void CFrolTamberNetworkManager::GetEncryptionKey() {
    SendRequest(eNetworkCall::Encrypt_Data, "/encryption", WriteJson(GameData{PlayfabManager::PlayfabId}));
}
void CFrolTamberNetworkManager::StoreAuthLogin() { SendRequest(eNetworkCall::Store_Auth_Login, "", encryptionDataKey); }
void CFrolTamberNetworkManager::FetchTamberGold() { SendRequest(eNetworkCall::Fetch_Tamber_Gold, "", encryptionDataKey); }
void CFrolTamberNetworkManager::GetEncryptionKeyForEvent(const std::string& code) {
    SendRequest(eNetworkCall::Encrypt_Data_Promo, "/encryption", WriteJson(PromoCodeRequest{PlayfabManager::PlayfabId, code}));
}
void CFrolTamberNetworkManager::EventCreditTamberGold() {
    SendRequest(eNetworkCall::Credit_Points_Via_PromoCode, "/credit-score-name-v2", EventEncryptionDataKey);
}

void CFrolTamberNetworkManager::ShowLoadingPopup() {
    if (panel_Loading) panel_Loading->SetActive(true);
}
void CFrolTamberNetworkManager::HideLoadingPopup() {
    if (panel_Loading) panel_Loading->SetActive(false);
}

std::optional<std::string> CFrolTamberNetworkManager::EncryptBodyString(std::string_view text) const {
    return EncryptCbc(text, Keys.GetActiveKey(), Keys.GetActiveSecret());
}
// Works byte by byte: a space becomes `%20`, and the two UTF-8 bytes of é become `%c3%a9`. Such
// bytes are negative where `char` is signed and pass the first test, or exceed `~` where it is
// unsigned; the cast makes them 0 to 255 for the output. The percent sign is escaped too, so
// encoding twice turns `%20` into `%2520`.
std::string CFrolTamberNetworkManager::PercentEncode(std::string_view text) {
    std::string escaped;
    for (const char letter : text)
        if (letter <= ' ' || letter > '~' ||
            std::string_view("@&;:<>=?\"'/\\!#%+$,{}|^[]`").find(letter) != std::string_view::npos)
            escaped += fmt::format("%{:02x}", static_cast<unsigned char>(letter));
        else
            escaped += letter;
    return escaped;
}

DESCRIBE_ENUM(CFrolTamberNetworkCall::eNetworkCall, None, Get_ServerToken, Store_Auth_Login, Fetch_Tamber_Gold,
              Generate_Event_Credit_Score, Debit_Tamber_Gold, Encrypt_Data, Encrypt_Data_Promo, Credit_Points_Via_PromoCode)
DESCRIBE(GameData, gamerId)
DESCRIBE(PromoCodeRequest, gamerId, eventName)
DESCRIBE(FrolTamberAPIConstant, staging_key, production_key, staging_secret, production_secret)
DESCRIBE(CFrolTamberNetworkCall, TestEnvironmentURL)
DESCRIBE(CFrolTamberNetworkManager, m_ServiceAddress, Keys, UseLive, panel_Loading)
