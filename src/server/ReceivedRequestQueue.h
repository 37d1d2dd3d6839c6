// Requests of devices that wait to be answered. Devices take turns (round-robin), so that one with many requests does not delay
// the others.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <stop_token>

struct ReceivedRequest {
    std::string Device, Request, Body, ReplySubject;
};

class ReceivedRequestQueue {
public:
    bool Add(ReceivedRequest question); // returns false if the queue is full
    // Waits for a request and removes it from the queue. Returns no value once `end` is triggered.
    std::optional<ReceivedRequest> Next(std::stop_token end);

private:
    struct DeviceRequestQueue {
        std::deque<ReceivedRequest> Waiting;
        size_t QueuedRequestBytes = 0;
    };
    std::mutex Lock;
    std::condition_variable_any RequestArrived;
    std::map<std::string, DeviceRequestQueue> RequestQueuesByDevice;
    std::deque<std::string> RoundRobin; // devices that have requests waiting; the first one is served next
    size_t TotalQueuedBytes = 0;
};
