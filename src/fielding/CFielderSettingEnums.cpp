#include "fielding/CFielderSetting.h"
#include "platform/core/Describe.h"

DESCRIBE_ENUM(CFielderSetting_EFieldingPositionName, None, Slip1, Slip2, Slip3, Slip4, Slip5, Slip6, Slip7, Slip8, Slip9, FlySlip,
              ShortThirdMan, SquareThirdMan, DeepThirdMan, FineThirdMan, SillyPoint, BackwardPoint, ForwardPoint, CoverPoint,
              DeepBackwardPoint, DeepPoint, DeepCoverPoint, ShortCover, ExtraCover, DeepCover, DeepExtraCover, sillyMidoff,
              ShortMidoff, DeepMidoff, WideLongoff, StraightLongoff, DeepMidon, ShortMidon, SillyMidon, StraightLongon,
              WideLongon, ShortMidwicket, DeepMidWicket, DeepForwardMidWicket, BackwardSquareLeg, ForwardSquareLeg, ShortLeg,
              DeepForwardSquareLeg, DeepSquareLeg, DeepBackwardSquareLeg, LegGully, LegSlip, BackwardShortLeg, ShortFineLeg,
              SquareFineLeg, DeepFineLeg, LongFineLeg, StraightFineLeg, MidWicket, MidOn, MidOff)
DESCRIBE_ENUM(ERulesOfYards, Inside30yards, Outside30yard)
DESCRIBE_ENUM(ERulesOfSides, OffSide, LegSide)
DESCRIBE_ENUM(ERulesOfSquare, None, BehindSquareRegion)
DESCRIBE_ENUM(ECustomFieldingSectors, SectorA, SectorB, SectorC, SectorD, Reset)
DESCRIBE_ENUM(CFielderSetting_EFieldingPresetType, NONE, POWER_PLAY)
DESCRIBE_ENUM(CFielderSetting_EBowlingType, None, Pace, Medium, OffSpin, LegSpin)
DESCRIBE_ENUM(CFielderSetting_EFieldingBehavior, Defensive, Attacking, SpreadOut)
DESCRIBE_ENUM(CFielderSetting_PowerPlayLabel, P1, P2, P3, P, None)
