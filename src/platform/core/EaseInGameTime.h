#pragma once

// Lets game time start very slowly and reach its normal speed after so many real seconds. Time::SetScale still applies.
void EaseInGameTime(float seconds);
