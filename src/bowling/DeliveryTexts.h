#pragma once

enum class CGameSettings_eBallPitchingRegion;
enum class EBowlingSpeed;
// Describes the speed relative to the bowler's own fastest ball, so that the words suit spinners, too.
const char* DisplayText(EBowlingSpeed pace);
const char* DisplayText(CGameSettings_eBallPitchingRegion length);
