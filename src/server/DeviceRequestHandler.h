// Answers the requests of devices. It answers anything that arrives, even invalid data, and carries out only what the sender is
// allowed to do.
#pragma once
#include <chrono>

#include "platform/accounts/Records.h"
#include "server/Matchmaker.h"

class Accounts;

class DeviceRequestHandler {
public:
    // `database` has the players' accounts, `content` is the folder that assets/backend/README.md describes.
    DeviceRequestHandler(const std::string& database, const std::string& content, std::function<void(const std::string&)> report);
    ~DeviceRequestHandler();
    // `device` is the sender's public key, which the message server has verified. `body` is a JSON array of arguments. The
    // response is {"Value": ...} or {"Error": ..., "Message": ...}. Either may be compressed, see `SerializeAndCompressJson`.
    // It is empty if the answer would take long, but may not.
    std::string Answer(const std::string& device, const std::string& request, std::string_view body, bool mayTakeLong = true);

private:
    struct Request;
    std::function<void(const std::string&)> Report;
    std::unique_ptr<Accounts> Players;
    Matchmaker Matches;
    // Account ids by device, cached to save a database query for each request.
    std::map<std::string, std::string> AccountByDevice;
    struct TitleDataDocument {
        std::string Digest, Compressed, CompressedNull; // `CompressedNull`: for a device that has the document
    };
    std::map<std::string, TitleDataDocument> TitleDataDocuments;
    Texts TitleDataTexts; // what `TitleDataDocuments` was made of; read again after ten seconds
    std::chrono::steady_clock::time_point TitleDataExpiry;
    std::map<std::string, size_t> ResponseBytesThisSecondByDevice; // the size of the responses in the current second, by device
    std::chrono::steady_clock::time_point NextResponseBytesResetTime;
    std::set<std::string> LoggedErrors; // the errors of players' games in today's log
    long long LoggedErrorsDay = 0;
    std::map<std::string, int> MaxStatisticGainPerMatch;
    int MaxMatchesPerDay = 0, MaxCupWinsPerDay = 0;
    const std::string& AccountOf(const std::string& device);
    std::string AnswerTitleData(const Texts& digests);
    std::string AnswerWithoutRateLimit(const std::string& device, const std::string& request, std::string_view body,
                                       bool mayTakeLong);
};
