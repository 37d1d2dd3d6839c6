// What rooms need of the connection to the message servers.
#pragma once

namespace Online {
struct Post {
    virtual ~Post() = default;
    virtual const std::string& Name() const = 0; // this device's, as others know it
    virtual bool IsThere() const = 0;            // a server answers
    virtual double Outage() const = 0;           // seconds without any
    virtual int RoundTrip() const = 0;           // milliseconds to the server and back: how good this device's own connection is

    // Nothing comes back when nobody answers in time. "isRepeatable": asked again after an answer that may have been lost.
    using Answered = std::function<void(std::optional<std::string>)>;
    virtual void Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered) = 0;

    // Packets from one other device, in one room.
    virtual void Meet(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) = 0;
    virtual void Part() = 0;
    virtual void Send(const std::string& packet) = 0;
};
} // namespace Online
