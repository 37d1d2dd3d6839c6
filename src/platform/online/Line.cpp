#include "platform/online/Line.h"

namespace Online {
namespace {
struct Head {
    uint32_t Number; // 0: no message, but a sign of life or something shown
    uint32_t Known;  // up to here everything has come
};
// Seconds. On a slow line an answer takes almost one, and each packet costs 250 bytes more than it holds.
constexpr double UntilRepeated = 1, UntilConfirmed = 0.2, BetweenSigns = 0.5;
constexpr size_t AtOnce = 200; // repeated together
constexpr size_t MostBytesAhead = 4 << 20;
} // namespace

void Line::Say(std::string text) {
    KeptBytes += text.size();
    Kept.push_back(std::move(text));
    if (Kept.size() == 1) AwaitNews();
    Publish(Kept.size() - 1);
}
void Line::Show(const std::string& text) {
    const uint32_t stamp = ++Shows;
    Pass(0, std::string(reinterpret_cast<const char*>(&stamp), sizeof stamp) + text);
}
void Line::Take(std::string_view packet) {
    Head head;
    if (packet.size() < sizeof head) return;
    memcpy(&head, packet.data(), sizeof head);
    packet.remove_prefix(sizeof head);
    SinceHeard = 0;
    if (head.Known - First <= Kept.size()) // what it cannot know is no confirmation
        while (First != head.Known) {
            KeptBytes -= Kept.front().size();
            Kept.pop_front();
            ++First;
            AwaitNews();
        }
    Owes |= head.Number != 0;
    if (head.Number && head.Number - Next < AtOnce) {
        if (head.Number != Next && BytesAhead + packet.size() > MostBytesAhead) return; // it will be said again
        if (Ahead.try_emplace(head.Number, packet).second) BytesAhead += packet.size();
        while (const auto next = Ahead.extract(Next)) {
            BytesAhead -= next.mapped().size();
            ++Next;
            if (Heard) Heard(next.mapped());
        }
    } else if (head.Number == 0 && packet.size() >= sizeof LastShown) {
        uint32_t stamp;
        memcpy(&stamp, packet.data(), sizeof stamp);
        if (static_cast<int32_t>(stamp - LastShown) <= 0) return;
        LastShown = stamp;
        if (Shown) Shown(std::string(packet.substr(sizeof stamp)));
    }
}
void Line::Tick(double seconds) {
    SinceHeard += seconds;
    if ((SinceNews += seconds) > UntilRepeated && !Kept.empty()) { // not confirmed: lost, or still held back
        const size_t late = Fresh - First;
        AwaitNews();
        for (size_t i = 0; i < std::min(late, AtOnce); ++i) Publish(i);
    }
    if ((SinceSign += seconds) > (Owes ? UntilConfirmed : BetweenSigns)) Pass(0, "");
}
void Line::AwaitNews() {
    SinceNews = 0;
    Fresh = First + static_cast<uint32_t>(Kept.size());
}
bool Line::IsStuck() const { return Kept.size() > 5000 || KeptBytes > 8'000'000; }
void Line::Pass(uint32_t number, const std::string& text) {
    const Head head{number, Next};
    SinceSign = 0;
    Owes = false;
    Send(std::string(reinterpret_cast<const char*>(&head), sizeof head) + text);
}
} // namespace Online
