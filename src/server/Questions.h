// What devices have asked and nobody has answered yet. They are served in turn, one question each, however much one of them asks.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <stop_token>

struct Question {
    std::string Device, Request, Body, Reply;
};

class Questions {
public:
    bool Add(Question question);                       // false: too much is waiting already
    std::optional<Question> Next(std::stop_token end); // waits for one; nothing once it is told to end

private:
    struct Line {
        std::deque<Question> Waiting;
        size_t Bytes = 0;
    };
    std::mutex Lock;
    std::condition_variable_any Arrived;
    std::map<std::string, Line> Lines; // of the devices that wait
    std::deque<std::string> Turns;     // the same devices; the first is served next
    size_t Bytes = 0;                  // of all of them
};
