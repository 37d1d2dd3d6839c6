// Requests of devices that wait to be answered. Devices take turns (round-robin), so that one with many requests does not delay
// the others.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <stop_token>

struct QueuedRequest {
    std::string Device, Request, Body, ReplySubject;
};

class RequestQueue {
public:
    bool Add(QueuedRequest question); // returns false if the queue is full
    // Waits for a request and removes it from the queue. Returns no value once `end` is triggered.
    std::optional<QueuedRequest> Next(std::stop_token end);

private:
    struct DeviceQueue {
        std::deque<QueuedRequest> Waiting;
        size_t QueuedRequestBytes = 0;
    };
    std::mutex Lock;
    std::condition_variable_any RequestArrived;
    std::map<std::string, DeviceQueue> RequestQueuesByDevice;
    std::deque<std::string> RoundRobin; // devices that have requests waiting; the first one is served next
    size_t TotalQueuedBytes = 0;
};
