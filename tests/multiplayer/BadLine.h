// A poor connection between games and their server: it is slow, and now and then it is gone, with all that was under way.
#pragma once
#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <deque>
#include <random>
#include <set>

class BadLine { // a process of its own, as long as the test lives
public:
    BadLine(const std::string& from, const std::string& to) : Process(fork()) {
        if (Process) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        Carry(from, to);
    }
    ~BadLine() {
        kill(Process, SIGKILL);
        waitpid(Process, nullptr, 0);
    }

private:
    struct Way {
        int From, To;
        std::deque<std::pair<double, std::string>> Held; // until then
    };
    int Process;

    static double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
    static sockaddr_in Address(const std::string& host) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(4333);
        inet_pton(AF_INET, host.c_str(), &address.sin_addr);
        return address;
    }
    [[noreturn]] static void Carry(const std::string& from, const std::string& to) {
        const auto here = Address(from), there = Address(to);
        const int door = socket(AF_INET, SOCK_STREAM, 0), yes = 1;
        setsockopt(door, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        if (bind(door, reinterpret_cast<const sockaddr*>(&here), sizeof here) || listen(door, 8)) _exit(1);
        std::deque<Way> ways;
        std::mt19937 chance(5);
        const auto draw = [&](double least, double most) { return std::uniform_real_distribution(least, most)(chance); };
        double nextCut = Now() + 20, end = 0;
        for (bool breaks = false;;) {
            const double now = Now();
            if (now > nextCut) {
                end = now + draw(0.5, 3);
                nextCut = end + draw(3, 8);
                breaks = !breaks;
                if (breaks) { // else everything only stands still
                    for (const Way& way : ways) close(way.From);
                    ways.clear();
                }
            }
            std::vector<pollfd> eyes{{door, POLLIN, 0}};
            for (const Way& way : ways) eyes.push_back({way.From, POLLIN, 0});
            if (now < end) {
                usleep(5000);
                continue;
            }
            poll(eyes.data(), eyes.size(), 2);
            std::set<int> ended;
            for (size_t i = 0; i < ways.size(); ++i) {
                Way& way = ways[i];
                std::string text(1 << 16, '\0');
                if (eyes[i + 1].revents) {
                    const ssize_t size = read(way.From, text.data(), text.size());
                    if (size <= 0) ended.insert({way.From, way.To});
                    text.resize(static_cast<size_t>(std::max<ssize_t>(size, 0)));
                    const double due = now + draw(0.02, 0.08); // in each direction; in order
                    way.Held.emplace_back(way.Held.empty() ? due : std::max(due, way.Held.back().first), std::move(text));
                }
                for (; !way.Held.empty() && way.Held.front().first < now; way.Held.pop_front())
                    if (send(way.To, way.Held.front().second.data(), way.Held.front().second.size(), MSG_NOSIGNAL) < 0) ended.insert({way.From, way.To});
            }
            std::erase_if(ways, [&](const Way& way) { return ended.contains(way.From); });
            for (const int socket : ended) close(socket);
            if (!eyes[0].revents) continue;
            const int device = accept(door, nullptr, nullptr), server = socket(AF_INET, SOCK_STREAM, 0);
            if (connect(server, reinterpret_cast<const sockaddr*>(&there), sizeof there)) {
                close(device);
                close(server);
                continue;
            }
            for (const int socket : {device, server}) setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
            ways.push_back({device, server, {}});
            ways.push_back({server, device, {}});
        }
    }
};
