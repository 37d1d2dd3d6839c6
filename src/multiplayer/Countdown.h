// The clocks of the online pages, all of them faces of the one timer page.
#pragma once

enum class MPTimerPage_TimerUIType;

namespace Countdown {
using Face = MPTimerPage_TimerUIType;
float SecondsOf(std::string_view key, float otherwise); // as the operators have set it
// From the beginning, whatever ran on that face before. Without `ended` it only shows the time.
void Start(Face face, float seconds, const std::string& text = "", Ref<Behaviour> owner = {}, std::function<void()> ended = {},
           float shortened = 0);
void MoveTo(Face face, Vec2 place); // from the middle of the upper edge, until it starts again
void MoveBack(Face face);
void Shorten(Face face); // to the shorter time, when more than that is left
void Stop(Face face);
} // namespace Countdown
