// The outside services that are not the game's own backend.
#pragma once
#include "platform/services/Backend.h"

struct Sprite;

struct HttpReply {
    int Status = 0;
    std::string Body;
}; // status 0: no connection
Task<HttpReply> Http(std::string method, std::string address, Texts headers = {}, std::string body = "");
enum class Advert { Interstitial, Rewarded };
struct Adverts {
    virtual ~Adverts() = default;
    virtual Task<bool> Load(Advert kind) = 0; // the next one; false when none could be had
    virtual bool IsReady(Advert kind) = 0;
    virtual Task<bool> Show(Advert kind, std::string placement) = 0; // ends with the advert: true when it ran to its end
    virtual void ShowBanner(std::string placement) = 0;              // at the bottom of the screen, until it is hidden
    virtual void HideBanner() = 0;
};
struct PlatformProduct { // as the shop for real money reports it
    std::string Id, LocalizedPrice, IsoCurrencyCode;
    double PayoutQuantity = 0, Price = 0;
};
struct RealMoneyStore {
    virtual ~RealMoneyStore() = default;
    virtual bool IsThere() const { return true; }                    // whether anything can be bought with real money at all
    virtual Reply<> Start(std::vector<std::string> consumables) = 0; // answers when it sells
    virtual bool HasStarted() const = 0;
    virtual std::vector<PlatformProduct> Products() const = 0;
    virtual Reply<> Buy(std::string product) = 0;
    virtual bool IsStandIn() const { return false; } // it takes no money
};
struct PlatformAccount {
    virtual ~PlatformAccount() = default;
    virtual bool IsThere() const { return true; } // whether this device has one at all
    virtual Reply<std::string> SignIn() = 0;
    virtual void SignOut() = 0;
    virtual std::string Name() const = 0;
    virtual std::shared_ptr<const Sprite> Picture() const = 0; // comes some time after the sign-in
};
struct PushMessages {
    virtual ~PushMessages() = default;
    Listeners<Texts> Received;
    virtual Reply<> Start() = 0;
    virtual Reply<> Register(std::string token, std::string confirmation) = 0; // a device to send messages to
};
struct EventLog {
    virtual ~EventLog() = default;
    virtual Reply<> Start() = 0;
    virtual void Send(std::string name, Texts details) = 0;
};
