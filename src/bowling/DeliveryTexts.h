#pragma once

enum class CGameSettings_eBallPitchingRegion;
enum class EBowlingSpeed;
const char* DisplayText(EBowlingSpeed pace); // how much of the bowler's own top speed a ball has, so the words suit spinners, too
const char* DisplayText(CGameSettings_eBallPitchingRegion length);
