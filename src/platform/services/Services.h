// Interfaces to the outside services other than the game's own backend, such as adverts and the shop for real money.
#pragma once
#include "platform/services/Backend.h"

struct Sprite;

struct HttpResponse {
    int Status = 0; // the HTTP status, or 0 if there was no response
    std::string Body;
};
Task<HttpResponse> Http(std::string method, std::string address, Texts headers = {}, std::string body = "");
enum class Advert { Interstitial, Rewarded };
struct Adverts {
    virtual ~Adverts() = default;
    virtual Task<bool> Load(Advert kind) = 0; // loads the next advert; returns false if there is none
    virtual bool IsReady(Advert kind) = 0;
    // The task ends with the advert, and returns true if the user has watched it to the end.
    virtual Task<bool> Show(Advert kind, std::string placement) = 0;
    virtual void ShowBanner(std::string placement) = 0; // the banner stays at the bottom of the screen until `HideBanner`
    virtual void HideBanner() = 0;
};
struct PlatformProduct { // a product that is sold for real money, as the platform's shop reports it
    std::string Id, LocalizedPrice, IsoCurrencyCode;
    double PayoutQuantity = 0, Price = 0;
};
struct RealMoneyStore {
    virtual ~RealMoneyStore() = default;
    virtual bool IsAvailable() const { return true; } // false if nothing can be bought with real money on this device
    virtual Reply<> Start(std::vector<std::string> consumables) = 0; // the response arrives when products can be bought
    virtual bool HasStarted() const = 0;
    virtual std::vector<PlatformProduct> Products() const = 0;
    virtual Reply<> Buy(std::string product) = 0;
    virtual bool IsSimulated() const { return false; } // true if there is no real shop and purchases cost nothing
};
struct PlatformAccount {
    virtual ~PlatformAccount() = default;
    virtual bool IsAvailable() const { return true; } // false if the device's platform has no user accounts
    virtual Reply<std::string> SignIn() = 0;
    virtual void SignOut() = 0;
    virtual std::string Name() const = 0;
    // The user's picture. It is null until it has been loaded, some time after the sign-in.
    virtual std::shared_ptr<const Sprite> Picture() const = 0;
};
struct PushMessageReceiver {
    virtual ~PushMessageReceiver() = default;
    Listeners<Texts> Received;
    virtual Reply<> Start() = 0;
    virtual Reply<> Register(std::string token, std::string confirmation) = 0; // registers this device for push messages
};
struct AnalyticsSender {
    virtual ~AnalyticsSender() = default;
    virtual Reply<> Start() = 0;
    virtual void Send(std::string name, Texts details) = 0;
};
