/*
 * Evaluates the partner's replies and starts the request that follows. Signing in leads from
 * `CNetworkEncryptionCall` through `CNetwork_StoreAuthLogin` to `CNetwork_FetchTamberGold`, and a
 * promo code from `CNetworkEncryptionCallForEvent` to `CNetworkCreditPointsViaPromoCode`, which
 * then fetches the balance again. The classes share their state through the manager, where a token
 * must be stored before the next request reads it. A failure while signing in may pass without a
 * message, whereas a failed promo code shows a popup.
 */
#include "services/FrolTamberCalls.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/AnalyticsController.h"
#include "services/IServices.h"
#include "services/PlatformServices.h"

namespace {
constexpr const char* GenericErrorText = "Something went wrong. Please try again later.";
constexpr int Success = 200, PartnerServerErrorCode = 500;

// `code` tells whether the request has succeeded, not the response's HTTP status.
struct PartnerServiceReply {
    int code = 0;
    // Holds the token in replies to `/encryption`, but a message for the player in replies to a
    // promo code.
    std::string msg;
    int value = 0;
};
struct StoreAddressReply {
    int code = 0;
    std::string longUrl;
};
struct PointsBalanceReply {
    int code = 0;
    std::string msg, points;
};
template <class T> std::optional<T> Read(const std::string& text) {
    T reply;
    if (ReadJson(text, reply)) return reply;
    DebugUtils::Log("The partner's reply cannot be read");
    return std::nullopt;
}
struct Credit {
    int eventId = 0;
    std::string gamerId;
};
struct Debit {
    std::string gamerId;
    int64_t debitPoint = 0;
};
} // namespace

void CNetworkEncryptionCall::APICallCompleted(const std::string& text) {
    const auto reply = Read<PartnerServiceReply>(text);
    if (reply && reply->code == PartnerServerErrorCode) m_NetworkManager->ShowErrorPopup(GenericErrorText);
    if (!reply || reply->code != Success) return;
    // An empty token also replaces the old one, but then the sign-in stops, because the token is
    // the body of the next request.
    m_NetworkManager->encryptionDataKey = reply->msg;
    if (!reply->msg.empty()) m_NetworkManager->StoreAuthLogin();
}
void CNetwork_StoreAuthLogin::APICallCompleted(const std::string& text) {
    const auto reply = Read<StoreAddressReply>(text);
    if (!reply) return;
    m_NetworkManager->StoreURL = reply->longUrl;
    if (reply->code == Success && !m_NetworkManager->encryptionDataKey.empty()) m_NetworkManager->FetchTamberGold();
}
void CNetwork_FetchTamberGold::APICallCompleted(const std::string& text) {
    const auto reply = Read<PointsBalanceReply>(text);
    // After a failure the last known balance stays.
    if (reply && reply->code == Success) m_NetworkManager->m_FrolTamberBalance = reply->points;
}

void CNetworkEncryptionCallForEvent::APICallCompleted(const std::string& text) {
    const auto reply = Read<PartnerServiceReply>(text);
    // Each failure here must reach `ShowErrorPopup`, because it also hides the loading popup.
    if (!reply || reply->code != Success || reply->msg.empty()) return m_NetworkManager->ShowErrorPopup(GenericErrorText);
    m_NetworkManager->EventEncryptionDataKey = reply->msg;
    m_NetworkManager->EventCreditTamberGold();
}
void CNetworkEncryptionCallForEvent::APICallCompletedWithError(const std::string&) {
    m_NetworkManager->ShowErrorPopup(GenericErrorText);
}

void CNetworkCreditPointsViaPromoCode::APICallCompleted(const std::string& text) {
    const auto reply = Read<PartnerServiceReply>(text);
    if (!reply || reply->code != Success) return m_NetworkManager->ShowErrorPopup(GenericErrorText);
    // Despite its name, the popup also shows the partner's message after a success.
    m_NetworkManager->ShowErrorPopup(reply->msg);
    GiveCash(reply->value);
    m_NetworkManager->FetchTamberGold();
}
void CNetworkCreditPointsViaPromoCode::APICallCompletedWithError(const std::string& text) {
    const auto reply = text.empty() ? std::nullopt : Read<PartnerServiceReply>(text);
    // Codes 500 to 503 are known: 501 shows the partner's message, 500 the general text, and both
    // give the cash in `value`. For 504 or an unreadable reply the player sees the general text
    // and gets nothing.
    const bool isKnown = reply && reply->code >= PartnerServerErrorCode && reply->code <= PartnerServerErrorCode + 3;
    m_NetworkManager->ShowErrorPopup(isKnown && reply->code != PartnerServerErrorCode ? reply->msg : GenericErrorText);
    if (isKnown) GiveCash(reply->value); // even a response that refuses the code may give the player cash
}
void CNetworkCreditPointsViaPromoCode::GiveCash(int cash) {
    using namespace Tavmo::Framework::PlatformServices::Currency;
    // `value` starts at 0, which gives nothing, and a negative one must not take cash away.
    if (cash < 1) return;
    PlatformServices::Instance()->GetService<ICurrencyService>()->GiveCurrencyToUser({"PC", cash});
    Tavmo::Analytics::AnalyticsController::LogEvents("CWC2023_FrolTamber_AddCurrency",
                                                     {{"Frol_Tamber_Gold", std::to_string(cash)}});
}

std::string CNetwork_DebitTamberGold::Body(const std::string& gamerId, int64_t points) {
    return WriteJson(Debit{gamerId, points});
}
void CNetwork_GenerateEventCreditScore::Credit(int eventCode, bool isPending) {
    currentEventCode = eventCode;
    isPendingCreditTamber = isPending;
    // The `::` is needed, because `Credit` alone means this method here. If there is no encrypted
    // text, nothing is sent.
    if (const auto body = m_NetworkManager->EncryptBodyString(WriteJson(::Credit{eventCode, ""}))) Send(GetURL(), *body);
}
void CNetwork_GenerateEventCreditScore::AddInPendingKeys() const {
    const std::string waiting = Preferences::Get("PendingTamberKeys", "");
    // An empty list and code 7 give `7`, and then code 12 gives `7,12`. A repeated code is added
    // again.
    Preferences::Set("PendingTamberKeys", (waiting.empty() ? "" : waiting + ",") + std::to_string(currentEventCode));
}

DESCRIBE(PartnerServiceReply, code, msg, value)
DESCRIBE(StoreAddressReply, code, longUrl)
DESCRIBE(PointsBalanceReply, code, msg, points)
DESCRIBE(Credit, eventId, gamerId)
DESCRIBE(Debit, gamerId, debitPoint)
DESCRIBE(CNetworkEncryptionCall)
DESCRIBE(CNetwork_StoreAuthLogin)
DESCRIBE(CNetwork_FetchTamberGold)
DESCRIBE(CNetworkEncryptionCallForEvent)
DESCRIBE(CNetworkCreditPointsViaPromoCode)
DESCRIBE(CNetwork_DebitTamberGold)
DESCRIBE(CNetwork_GenerateEventCreditScore, currentEventCode)
