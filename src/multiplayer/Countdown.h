// The countdowns of the online pages. One timer page shows all of them, each in its own style, which is called a face.
#pragma once

enum class MPTimerPage_TimerUIType;

namespace Countdown {
using Face = MPTimerPage_TimerUIType;
// Returns the duration in seconds that the game's operators have configured under `key`, or `otherwise` if there is none.
float ConfiguredSeconds(std::string_view key, float otherwise);
// Starts from the full time, even if a countdown with the same face is running. `ended` is called when the time has run out.
// `shortened` is the number of seconds to which `ShortenRemainingTime` reduces the remaining time.
void Start(Face face, float seconds, const std::string& text = "", Ref<Behaviour> owner = {}, std::function<void()> ended = {},
           float shortened = 0);
void SetText(Face face, const std::string& text); // the time goes on
// Moves a countdown to `place`, measured from the middle of the upper edge of the screen. Its next start moves it back.
void MoveTo(Face face, Vec2 place);
void ResetPosition(Face face);
// Reduces the remaining time to the `shortened` seconds that were given to `Start`. Has no effect if less time is left.
void ShortenRemainingTime(Face face);
void Stop(Face face);
} // namespace Countdown
