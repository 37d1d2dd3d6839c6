// The requests to the partner's reward programme. Signing in takes three, one after the other: a token, the store's address and
// the balance. A promo code takes two: a token, and the request that redeems the code.
#pragma once
#include "services/CFrolTamberNetworkManager.h"

class CNetworkEncryptionCall : public CFrolTamberNetworkCall {
public:
    CNetworkEncryptionCall() : CFrolTamberNetworkCall(eNetworkCall::Encrypt_Data) {}
    void APICallCompleted(const std::string& reply) override;
};
class CNetwork_StoreAuthLogin : public CFrolTamberNetworkCall {
public:
    CNetwork_StoreAuthLogin() : CFrolTamberNetworkCall(eNetworkCall::Store_Auth_Login) {}
    void APICallCompleted(const std::string& reply) override;
};
class CNetwork_FetchTamberGold : public CFrolTamberNetworkCall {
public:
    CNetwork_FetchTamberGold() : CFrolTamberNetworkCall(eNetworkCall::Fetch_Tamber_Gold) {}
    void APICallCompleted(const std::string& reply) override;
};
class CNetworkEncryptionCallForEvent : public CFrolTamberNetworkCall {
public:
    CNetworkEncryptionCallForEvent() : CFrolTamberNetworkCall(eNetworkCall::Encrypt_Data_Promo) {}
    void APICallCompleted(const std::string& reply) override;
    void APICallCompletedWithError(const std::string& reply) override;
};
class CNetworkCreditPointsViaPromoCode : public CFrolTamberNetworkCall {
public:
    CNetworkCreditPointsViaPromoCode() : CFrolTamberNetworkCall(eNetworkCall::Credit_Points_Via_PromoCode) {}
    void APICallCompleted(const std::string& reply) override;
    void APICallCompletedWithError(const std::string& reply) override;

private:
    static void GiveCash(int cash);
};

// Obsolete: the game no longer sends these requests. They are only kept for compatibility.
class CNetwork_DebitTamberGold : public CFrolTamberNetworkCall {
public:
    CNetwork_DebitTamberGold() : CFrolTamberNetworkCall(eNetworkCall::Debit_Tamber_Gold) {}
    static std::string Body(const std::string& gamerId, int64_t points);
};
class CNetwork_GenerateEventCreditScore : public CFrolTamberNetworkCall {
public:
    CNetwork_GenerateEventCreditScore() : CFrolTamberNetworkCall(eNetworkCall::Generate_Event_Credit_Score) {}
    int currentEventCode = 0;
    bool isPendingCreditTamber = false;
    void Credit(int eventCode, bool isPending);
    void AddInPendingKeys() const; // saves the event's code, to send it again later
};
