// This device's connection to the message servers. Everything happens on the game's own thread, inside Turn.
#pragma once

namespace Online {
class ServerLink {
public:
    ServerLink(const std::string& address, std::string_view secret); // "play.example.org", "tls://...", with or without a port
    ~ServerLink();
    const std::string& Name() const; // this device's, as others know it
    bool IsThere() const;            // a server answers
    double Outage() const;           // seconds without any

    // Nothing comes back when nobody answers in time. "isRepeatable": asked again after an answer that may have been lost.
    using Answered = std::function<void(std::optional<std::string>)>;
    void Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered);
    static constexpr double Patience = 12;

    // Packets from one other device, in one room.
    void Meet(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard);
    void Part();
    void Send(const std::string& packet);

    void Turn(double seconds);

private:
    struct Wire; // shared with the library's threads
    std::shared_ptr<Wire> Shared;
    struct Question {
        std::string Request, Body;
        bool IsRepeatable;
        Answered Back;
        double Waited = 0, Pause = 0;
    };
    std::map<std::string, Question> Questions; // by the subject that the answer comes to
    std::function<void(const std::string&)> Hears;
    std::string Outwards, Inwards;
    unsigned Asked = 0;
    double WithoutServer = 0;
    void Put(const std::string& reply, Question& question);
};
} // namespace Online
