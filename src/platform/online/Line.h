// What two devices of a room say to each other: everything once and in order, whatever happens to the servers between them.
#pragma once
#include <deque>

namespace Online {
class Line {
public:
    std::function<void(const std::string&)> Send; // a packet on its way; it may be lost, late or come twice
    std::function<void(const std::string&)> Heard;
    std::function<void(const std::string&)> Shown;

    void Say(std::string text);
    void Show(const std::string& text); // only the newest counts: places of what moves
    void Take(std::string_view packet); // from the other device, whatever it may hold
    void Tick(double seconds);          // once a frame
    double Silence() const { return SinceHeard; }
    void ForgiveSilence(double seconds) { SinceHeard -= seconds; } // it was this device that could not hear
    bool IsStuck() const;                                          // the other one speaks, but confirms nothing
    bool IsConfirmed() const { return Kept.empty(); }              // all that was said

private:
    void AwaitNews();
    void Pass(uint32_t number, const std::string& text);
    void Publish(size_t i) { Pass(First + static_cast<uint32_t>(i), Kept[i]); }
    std::deque<std::string> Kept;          // said, but not yet confirmed; the first has the number First
    uint32_t First = 1, Next = 1;          // Next: the number awaited from the other
    uint32_t Fresh = 1;                    // from here on it was said after the last news, and may still be on its way
    std::map<uint32_t, std::string> Ahead; // came before their turn
    uint32_t Shows = 0, LastShown = 0;
    size_t KeptBytes = 0, BytesAhead = 0;
    double SinceNews = 0, SinceSign = 0, SinceHeard = 0;
    bool Owes = false; // the other one waits to hear that something has come
};
} // namespace Online
