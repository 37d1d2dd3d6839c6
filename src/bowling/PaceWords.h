#pragma once

enum class CGameSettings_eBallPitchingRegion;
enum class EBowlingSpeed;
const char* InWords(EBowlingSpeed pace); // for a bowler of any kind: how much of his own pace he gives a ball
const char* InWords(CGameSettings_eBallPitchingRegion length);
