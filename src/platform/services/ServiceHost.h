// Where requests wait for their turn: every answer arrives in a later frame, in the order of the requests.
#pragma once
#include "platform/services/Backend.h"

struct ServiceHost {
    static constexpr float Patience = 15; // seconds; then a request counts as failed
    static void Enqueue(std::function<void()> answer, std::function<void()> giveUp = {});
    static void Clear();
    static bool IsHeld; // tests hold all answers back

    template <class T> static Reply<T> Answering(std::function<Answer<T>()> work) {
        TaskSource<Answer<T>> source;
        Enqueue([source, work = std::move(work)]() mutable { source.Finish(work()); },
                [source]() mutable { source.Finish(Answer<T>{{}, "Unavailable", "the service does not answer"}); });
        return source.Result();
    }
    template <class T> static Reply<T> Refusing(std::string error, std::string message) {
        return Answering<T>([=] { return Answer<T>{{}, error, message}; });
    }
};

// What tests do to the embedded backend: the error code for a request by name, nothing to let it work.
extern std::function<std::optional<std::string>(std::string_view request)> BackendFault;
