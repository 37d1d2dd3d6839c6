// The requests of devices that wait for an answer. Devices are served round-robin, so that one with many requests does not hold
// up the others.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <stop_token>

struct QueuedRequest {
    std::string Device, Request, Body, Reply;
};

class RequestQueue {
public:
    bool Add(QueuedRequest question);                       // false: the queue is full
    std::optional<QueuedRequest> Next(std::stop_token end); // blocks until there is one; nothing once it is stopped

private:
    struct DeviceQueue {
        std::deque<QueuedRequest> Waiting;
        size_t Bytes = 0;
    };
    std::mutex Lock;
    std::condition_variable_any Arrived;
    std::map<std::string, DeviceQueue> Queues; // by device
    std::deque<std::string> RoundRobin;        // the devices in these queues; the first one is served next
    size_t Bytes = 0;                          // of all of them
};
