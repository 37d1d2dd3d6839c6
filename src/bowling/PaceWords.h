#pragma once

enum class CGameSettings_eBallPitchingRegion;
enum class EBowlingSpeed;
const char* InWords(EBowlingSpeed pace); // how much of the bowler's own top speed a ball has, so the words suit spinners, too
const char* InWords(CGameSettings_eBallPitchingRegion length);
