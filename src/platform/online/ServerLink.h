// This device's connection to the message servers. Everything happens on the game's own thread, inside Turn.
#pragma once
#include <random>

#include "platform/online/Post.h"
#include "platform/online/Wire.h"

namespace Online {
class ServerLink : public Post {
public:
    // "play.example.org", "tls://...", with or without a port.
    ServerLink(const std::string& address, std::string_view secret, WireMaker make = &MakeWire);
    ~ServerLink() override;
    const std::string& Name() const override { return Me; }
    bool IsThere() const override { return Carrier->IsThere(); }
    double Outage() const override { return WithoutServer; }
    std::string Obstacle() const { return IsThere() ? "" : Carrier->Obstacle(); } // why there is none, if the player can help it
    int RoundTrip() const override { return Arrived->RoundTrip(); }
    void Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered) override;
    static constexpr double Patience = 12;     // on a slow line
    static constexpr double LongestChange = 5; // to another server takes up to four seconds: after this there is none
    void Meet(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) override;
    void Part() override;
    void Send(const std::string& packet) override;

    void Turn(double seconds);

private:
    std::string Me;
    std::shared_ptr<Mailbox> Arrived;
    std::unique_ptr<Wire> Carrier;
    struct Question {
        std::string Request, Body;
        bool IsRepeatable;
        Answered Back;
        double Waited = 0, Pause = 0;
    };
    std::map<std::string, Question> Questions; // by the subject that the answer comes to
    std::function<void(const std::string&)> Hears;
    std::string Outwards, Inwards;
    unsigned Asked = std::random_device{}(); // another machine of the same player hears the answers to this one, too
    double WithoutServer = -INFINITY;        // the first way to a server may take as long as an answer
    double SinceEcho = 0;
    void Put(const std::string& reply, Question& question);
    void HearPartner(const std::string& sender); // "": nobody
};
} // namespace Online
