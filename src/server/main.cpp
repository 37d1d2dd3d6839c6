// The server's program, with four modes:
// worker CONTENT SERVER: answers the requests of devices. Any number of these processes share the work.
// worker rules: prints the permissions for the configuration of the message server.
// worker gate ADDRESS PORT SERVER PORT [CERTIFICATE KEY]: forwards connections of browsers to the message server's WebSockets.
// worker door ADDRESS PORT SERVER PORT: the same for the desktop game.
// SECRET and DATABASE are environment variables, because every user of the machine can read a program's arguments.
#include <malloc.h>
#include <nats/nats.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <thread>

#include "platform/online/NatsCredentials.h"
#include "server/DeviceRequestHandler.h"
#include "server/Gate.h"
#include "server/ReceivedRequestQueue.h"

namespace {
volatile std::sig_atomic_t MustStop = 0;

int ServeRequests(DeviceRequestHandler& handler, const std::string& secret, const char* server) {
    std::array<char, 256> machine{};
    gethostname(machine.data(), machine.size() - 1);
    auto who = Online::Credentials::OfWorker(secret, machine.data() + std::to_string(getpid()));
    natsOptions* options = nullptr;
    natsOptions_Create(&options);
    natsOptions_SetURL(options, server);
    if (const char* name = std::getenv("NAME"); name && *name) {
        natsOptions_SetSecure(options, true);
        natsOptions_SetExpectedHostname(options, name);
    }
    Online::SetCredentials(who, options);
    natsOptions_SetMaxReconnect(options, -1);
    // Short, because who sends many large requests at once can have the worker disconnected as too slow.
    natsOptions_SetReconnectWait(options, 20);
    natsOptions_SetReconnectJitter(options, 0, 0);
    natsConnection* link = nullptr;
    natsSubscription* questions = nullptr;
    natsStatus reached = NATS_ERR;
    for (int tries = 0; tries < 50 && !MustStop && (reached = natsConnection_Connect(&link, options)) != NATS_OK; ++tries)
        usleep(200'000);
    if (MustStop) return 0;
    if (reached != NATS_OK || natsConnection_QueueSubscribeSync(&questions, link, "ask.*.*", "workers") != NATS_OK) {
        const char* const reason = nats_GetLastError(nullptr);
        std::fprintf(stderr, "worker: %s cannot be reached: %s\n", server, reason ? reason : natsStatus_GetText(reached));
        return 1;
    }
    ReceivedRequestQueue waiting;
    const auto reply = [link](const std::string& to, const std::string& answer) {
        natsConnection_Publish(link, to.c_str(), answer.data(), static_cast<int>(answer.size()));
    };
    const std::jthread clerk([&](std::stop_token end) {
        // A test request, whose answer is ignored. If the database does not work, this is logged at once, not only when a player
        // needs it.
        handler.Answer("", "Leaderboard", R"(["", 0, 1])");
        while (auto question = waiting.Next(end))
            if (const auto answer = handler.Answer(question->Device, question->Request, question->Body, question->IsPostponed);
                !answer.empty())
                reply(question->ReplySubject, answer);
            else
                waiting.Postpone(std::move(*question));
    });
    // This thread reads requests while the other one answers them. Otherwise a device that floods the server would delay all
    // others.
    while (!MustStop) {
        natsMsg* message = nullptr;
        const natsStatus state = natsSubscription_NextMsg(&message, questions, 100);
        // NATS_SLOW_CONSUMER: the library has dropped requests because too many arrived; the devices send them again.
        if (state == NATS_TIMEOUT || state == NATS_SLOW_CONSUMER) continue;
        if (state != NATS_OK) return 1;
        const std::string subject = natsMsg_GetSubject(message),
                          back = natsMsg_GetReply(message) ? natsMsg_GetReply(message) : "";
        const size_t end = subject.find('.', 4);
        const std::string device = subject.substr(4, end - 4);
        // Responses go only to the device that has sent the request.
        if (Online::IsDevicePublicKey(device) && back.starts_with("to." + device + ".server.") &&
            !waiting.Add({device,
                          subject.substr(end + 1),
                          {natsMsg_GetData(message), static_cast<size_t>(natsMsg_GetDataLength(message))},
                          back}))
            // with this error the device sends the request again
            reply(back, R"({"Error":"Unavailable","Message":"too many questions wait already"})");
        natsMsg_Destroy(message);
    }
    // Stops the requests at once, because the other thread may wait for the database before it ends.
    natsSubscription_Unsubscribe(questions);
    return 0;
}
} // namespace

int main(int count, char** words) {
    const std::string_view mode = count > 1 ? words[1] : "";
    if ((count == 6 || count == 8) && (mode == "gate" || mode == "door")) {
        const std::string problem = RunGate({words[2], words[3]}, {words[4], words[5]}, count == 8 ? words[6] : "",
                                            count == 8 ? words[7] : "", mode == "gate");
        std::fprintf(stderr, "worker: %s\n", problem.c_str());
        return 1;
    }
    const char* secret = std::getenv("SECRET");
    const char* database = std::getenv("DATABASE");
    if (!secret || !*secret || (count == 3 && !database) || (count != 3 && count != 2)) {
        std::fputs("SECRET=... DATABASE=... worker CONTENT SERVER, SECRET=... worker rules, or worker gate ...\n", stderr);
        return 2;
    }
    if (count == 2) {
        std::fputs(Online::MessageServerPermissionsConfig(secret).c_str(), stdout);
        return 0;
    }
    // Keeps freed memory: on some virtual machines, to give it back and get it again takes ten times as long as a large request.
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // Ends the loop in `ServeRequests`, so that the database is closed properly and SQLite leaves a single file.
    std::signal(SIGTERM, [](int) {
        MustStop = 1;
        alarm(5); // ends the process after five seconds, even if a request waits for a database that never answers
    });
    DeviceRequestHandler desk(database, words[1],
                              [](const std::string& line) { std::fprintf(stderr, "worker: %s\n", line.c_str()); });
    const int result = ServeRequests(desk, secret, words[2]);
    alarm(0); // cancels the alarm: all requests are answered, and closing the database may take longer
    return result;
}
