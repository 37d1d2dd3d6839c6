// A partner's rewards: a balance, codes that add to it, and a store to spend it in. The partner makes the tokens itself: his
// "/encryption" answers a plain request with one, and that is the whole body of the next request. Where no address is set
// nothing is asked of anybody.
#pragma once
#include "platform/core/Macros.h"

class CFrolTamberNetworkManager;
class CSettingsPanel;
struct HttpReply;

struct FrolTamberAPIConstant { // in Base64: keys of 32 bytes, vectors of 16
    std::string staging_key, production_key, staging_secret, production_secret;
    const std::string& GetActiveKey() const { return production_key; }
    const std::string& GetActiveSecret() const { return production_secret; }
    const std::string& GetStagingActiveSecret() const { return staging_secret; }
};

class CFrolTamberNetworkCall : public Behaviour { // one kind of request
public:
    enum class eNetworkCall {
        None,
        Get_ServerToken,
        Store_Auth_Login,
        Fetch_Tamber_Gold,
        Generate_Event_Credit_Score,
        Debit_Tamber_Gold,
        Encrypt_Data,
        Encrypt_Data_Promo,
        Credit_Points_Via_PromoCode
    };
    std::string TestEnvironmentURL; // where a request goes that has no fixed place below the service's address
    eNetworkCall m_NetworkCall = eNetworkCall::None;
    Ref<CFrolTamberNetworkManager> m_NetworkManager;

    const std::string& GetURL() const { return TestEnvironmentURL; }
    Task<> Send(std::string address, std::string body);
    void DataReceivedFromServer(const HttpReply& reply);
    virtual void APICallCompleted(const std::string& reply);
    virtual void APICallCompletedWithError(const std::string& reply);

protected:
    explicit CFrolTamberNetworkCall(eNetworkCall call) : m_NetworkCall(call) {}
    void Start() override;
};

class CFrolTamberNetworkManager : public Behaviour {
public:
    using eNetworkCall = CFrolTamberNetworkCall::eNetworkCall;
    static Ref<CFrolTamberNetworkManager> NetworkManager;
    static Ref<CFrolTamberNetworkManager> Instance() { return NetworkManager; }

    // Settings
    std::string m_ServiceAddress; // "https://..."; empty: there is no partner
    FrolTamberAPIConstant Keys;
    bool UseLive = false;

    Ref<SceneObject> panel_Loading;
    Ref<CSettingsPanel> m_SettingsPanel; // shows what the service says
    std::vector<Ref<CFrolTamberNetworkCall>> m_AllNetworkCall;
    std::string encryptionDataKey, EventEncryptionDataKey; // tokens: of the sign-in, of a code
    std::string m_FrolTamberBalance, StoreURL;             // as the service sent them

    bool IsConfigured() const { return !m_ServiceAddress.empty(); }
    Ref<CFrolTamberNetworkCall> GetNetworkCallById(eNetworkCall call) const;
    void GetEncryptionKey(); // signs the player in
    void StoreAuthLogin();
    void FetchTamberGold();
    void GetEncryptionKeyForEvent(const std::string& code); // credits a code
    void EventCreditTamberGold();
    void ShowErrorPopup(const std::string& message); // and ends the waiting
    void ShowLoadingPopup();
    void HideLoadingPopup();
    std::optional<std::string> EncryptBodyString(std::string_view text) const;
    static std::string EscapeForm(std::string_view text); // as a form's text travels

protected:
    void Awake() override { NetworkManager = this; }

private:
    void Ask(eNetworkCall call, const std::string& place, std::string body);
};
