// A partner's reward programme: the player has a balance there, increases it with promo codes, and spends it in the partner's web
// store. A request to "/encryption" returns a token, which is the complete body of the next request. Without an address in
// `m_ServiceAddress` no request is ever sent.
#pragma once
#include "platform/core/Macros.h"

class CFrolTamberNetworkManager;
class CSettingsPanel;
struct HttpResponse;

// Keys for AES encryption in Base64: the keys have 32 bytes, the secrets (initialisation vectors) 16.
struct FrolTamberAPIConstant {
    std::string staging_key, production_key, staging_secret, production_secret;
    const std::string& GetActiveKey() const { return production_key; }
    const std::string& GetActiveSecret() const { return production_secret; }
    const std::string& GetStagingActiveSecret() const { return staging_secret; }
};

// Base class for one kind of request to the partner.
class CFrolTamberNetworkCall : public Behaviour {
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
    std::string TestEnvironmentURL; // address of the request, if `CFrolTamberNetworkManager` does not use a fixed path for it
    eNetworkCall m_NetworkCall = eNetworkCall::None;
    Ref<CFrolTamberNetworkManager> m_NetworkManager;

    const std::string& GetURL() const { return TestEnvironmentURL; }
    Task<> Send(std::string address, std::string body);
    void DataReceivedFromServer(const HttpResponse& reply);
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

    std::string m_ServiceAddress; // begins with "https://"; if it is empty, there is no partner
    FrolTamberAPIConstant Keys;
    bool UseLive = false;

    Ref<SceneObject> panel_Loading;
    Ref<CSettingsPanel> m_SettingsPanel; // shows the partner's messages
    std::vector<Ref<CFrolTamberNetworkCall>> m_AllNetworkCall;
    std::string encryptionDataKey, EventEncryptionDataKey; // the partner's tokens: for signing in, and for redeeming a promo code
    std::string m_FrolTamberBalance, StoreURL; // the balance and the address of the store, as the partner has sent them

    bool IsConfigured() const { return !m_ServiceAddress.empty(); }
    Ref<CFrolTamberNetworkCall> GetNetworkCallById(eNetworkCall call) const;
    void GetEncryptionKey(); // requests a token, and signs the player in with it
    void StoreAuthLogin();
    void FetchTamberGold();
    void GetEncryptionKeyForEvent(const std::string& code); // requests a token, and redeems a promo code with it
    void EventCreditTamberGold();
    void ShowErrorPopup(const std::string& message); // also hides the loading popup
    void ShowLoadingPopup();
    void HideLoadingPopup();
    std::optional<std::string> EncryptBodyString(std::string_view text) const;
    static std::string PercentEncode(std::string_view text); // also escapes most punctuation marks

protected:
    void Awake() override { NetworkManager = this; }

private:
    void SendRequest(eNetworkCall call, const std::string& path, std::string body);
};
