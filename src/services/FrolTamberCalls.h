// What the game asks of the partner, one after the other: a token, the store's address, the balance; and for a code a token, then
// what it is worth.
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
    static void Grant(int cash);
};

// Nothing in the game begins these.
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
    void AddInPendingKeys() const; // for another time
};
