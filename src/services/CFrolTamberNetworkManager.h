#pragma once

// A partner's rewards: a balance, codes that add to it, and a store to spend it in.
class CFrolTamberNetworkManager : public Behaviour {
public:
    std::string m_FrolTamberBalance, StoreURL;              // both come with the sign-in
    void GetEncryptionKey();                                // signs the player in
    void GetEncryptionKeyForEvent(const std::string& code); // credits a code
    void ShowErrorPopup(const std::string& message);        // and ends the waiting
    void ShowLoadingPopup();
    void HideLoadingPopup();
};
