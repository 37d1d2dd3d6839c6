// Requests of devices that wait to be answered. Devices take turns, so that one with many requests does not delay the others. One
// whose requests cost much lets others go first, and every second turn is for devices that were answered lately: otherwise a
// person could keep all players waiting, by some dear requests from hundreds of devices, or by coming again and again as another
// one. He could also have thousands of devices that each send a single dear request, so those wait until nobody else does, or for
// their turn, which comes once a second.
#pragma once
#include <chrono>
#include <condition_variable>
#include <list>
#include <mutex>
#include <stop_token>

struct ReceivedRequest {
    std::string Device, Request, Body, ReplySubject;
    bool IsPostponed = false; // nobody else waits, so the answer may take long
    bool operator==(const ReceivedRequest&) const = default;
};

class ReceivedRequestQueue {
public:
    bool Add(ReceivedRequest question); // returns false if the queue is full
    // Waits for a request and removes it from the queue. Returns no value once `end` is triggered. The request counts as answered
    // when the next one is taken, by the same thread.
    std::optional<ReceivedRequest> Next(std::stop_token end);
    void Postpone(ReceivedRequest question); // puts it back, because the answer would take long

private:
    using Clock = std::chrono::steady_clock;
    struct Device {
        std::list<ReceivedRequest> Waiting;
        size_t WaitingBytes = 0;
        bool IsPostponed = false;   // its first request
        Clock::time_point NextTurn; // the earliest one, later than now if it has kept the server busy; 0 if it is new here
    };
    std::mutex Lock;
    std::condition_variable_any RequestArrived;
    std::map<std::string, Device> Devices; // those with requests, and those that were answered lately
    // Devices that have requests waiting, in the order of their turns: those that are new here, the others, and those whose first
    // request is postponed.
    std::array<std::set<std::pair<Clock::time_point, std::string>>, 3> Turns;
    bool IsTurnOfKnownDevices = false;
    std::string CurrentDevice; // whose request is being answered
    std::chrono::nanoseconds ProcessorTimeBefore{};
    Clock::time_point NextCleanup, LastLongTurn; // the latter: when a postponed request was taken last, or none waited
    size_t TotalWaitingBytes = 0;
    void AddTurn(const std::string& name);
    void EndTurn();
};
