// Answers the devices' requests. Whatever arrives, there is an answer, and nothing happens that the sender may not do.
#pragma once
#include <chrono>

#include "platform/accounts/Records.h"
#include "server/Referee.h"

class Accounts;

class RequestHandler {
public:
    // The players' database and the content that is served: the folder that assets/backend/README.md describes.
    RequestHandler(const std::string& database, const std::string& content, std::function<void(const std::string&)> report);
    ~RequestHandler();
    // "device": the public key whose owner asks, as the message servers have checked it. The body is a list of arguments in
    // JSON, the answer {"Value": ...} or {"Error": ..., "Message": ...}; either may be packed.
    std::string Answer(const std::string& device, const std::string& request, std::string_view body);

private:
    struct Request;
    std::function<void(const std::string&)> Report;
    std::unique_ptr<Accounts> Players;
    Referee Rooms;
    std::map<std::string, std::string> AccountByDevice;           // accounts of devices that have signed in
    Texts Documents, Digests;                                     // title data, cached for some seconds
    std::map<std::string, std::string, std::less<>> TitleAnswers; // by request: most devices send the same digests
    std::chrono::steady_clock::time_point TitleUntil;
    std::map<std::string, size_t> BytesAnswered; // in this second, by device
    std::chrono::steady_clock::time_point BytesAnsweredUntil;
    std::map<std::string, int> MostPerMatch; // what one match can add to a statistic
    int MatchesADay = 0, CupWinsADay = 0;
    const std::string& AccountOf(const std::string& device);
    std::string Titles(std::string_view body);
    std::string AnswerAtAnyLength(const std::string& device, const std::string& request, std::string_view body);
};
