#pragma once

enum class EBowlingSpeed;
const char* InWords(EBowlingSpeed pace); // for a bowler of any kind: how much of his own pace he gives a ball
