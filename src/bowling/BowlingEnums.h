// Small types of the bowling side that others hold without knowing its classes.
#pragma once

enum class BowlingControlType { Touch_BowlingPitch, Touch_MiniPitch, D_Pad };
enum class BowlingPrecisionRegion { Cancel, Early, Perfect, Late, NoBall, None };
enum class EBowlingSpeed { Thunder_Bolt, Lightning_Fast, Fast, Medium_Fast, Slow };
enum class CBowlingData_EBowlingSide { OverTheWicket, RoundTheWicket };
