#include "bowling/PaceWords.h"
#include "bowling/BowlingEnums.h"

const char* InWords(EBowlingSpeed pace) {
    switch (pace) {
    case EBowlingSpeed::Thunder_Bolt: return "Full pace";
    case EBowlingSpeed::Lightning_Fast: return "Brisk pace";
    case EBowlingSpeed::Fast: return "Medium pace";
    case EBowlingSpeed::Medium_Fast: return "Gentle pace";
    case EBowlingSpeed::Slow: return "Slow ball";
    }
    return "";
}
