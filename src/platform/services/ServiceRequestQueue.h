// The queue of requests to services. Each response arrives in a later frame, in the order of the requests.
#pragma once
#include "platform/services/Backend.h"

struct ServiceRequestQueue {
    static constexpr float ResponseTimeout = 15; // seconds after which a request without a response fails
    static void Enqueue(std::function<void()> answer, std::function<void()> giveUp = {});
    static void Clear();
    static bool AreResponsesDelayed; // set by tests to delay all responses

    template <class T> static Reply<T> AnswerInNextFrame(std::function<Answer<T>()> work) {
        TaskCompletionSource<Answer<T>> source;
        Enqueue([source, work = std::move(work)]() mutable { source.Finish(work()); },
                [source]() mutable { source.Finish(Answer<T>{{}, "Unavailable", "the service does not answer"}); });
        return source.Result();
    }
    template <class T> static Reply<T> ReplyWithError(std::string error, std::string message) {
        return AnswerInNextFrame<T>([=] { return Answer<T>{{}, error, message}; });
    }
};

// Lets tests make requests to the embedded backend fail. Returns the error code for the request of this name, or nothing if the
// request shall succeed. After "ResponseLost" the request is carried out, but the game learns nothing of it.
extern std::function<std::optional<std::string>(std::string_view request)> SimulatedBackendFault;
