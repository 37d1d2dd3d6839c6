/*
 * Turns the pace and the length of a delivery into English words, with an empty text, not a null
 * pointer, for a value that has none.
 */
#include "bowling/DeliveryTexts.h"
#include "bowling/BowlingEnums.h"
#include "data/BallEnums.h"

const char* DisplayText(EBowlingSpeed pace) {
    switch (pace) {
    case EBowlingSpeed::Thunder_Bolt: return "Full pace";
    case EBowlingSpeed::Lightning_Fast: return "Brisk pace";
    case EBowlingSpeed::Fast: return "Medium pace";
    case EBowlingSpeed::Medium_Fast: return "Gentle pace";
    case EBowlingSpeed::Slow: return "Slow ball";
    }
    // Reached for a number that matches no named pace. Callers can format the result without a
    // test.
    return "";
}
const char* DisplayText(CGameSettings_eBallPitchingRegion length) {
    switch (length) {
    case CGameSettings_eBallPitchingRegion::Full_Toss: return "Full toss";
    case CGameSettings_eBallPitchingRegion::Yorker: return "Yorker";
    case CGameSettings_eBallPitchingRegion::Full: return "Full";
    case CGameSettings_eBallPitchingRegion::Good: return "Good length";
    case CGameSettings_eBallPitchingRegion::Short: return "Short";
    case CGameSettings_eBallPitchingRegion::Very_Short: return "Very short";
    // Listed although it has no words, so that a compiler can warn when a newly added length is
    // forgotten here.
    case CGameSettings_eBallPitchingRegion::None: break;
    }
    return "";
}
