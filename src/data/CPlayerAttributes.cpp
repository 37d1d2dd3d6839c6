#include "data/CPlayerAttributes.h"

#include "data/FloatMinMax.h"
#include "data/GameplayConstants.h"
#include "foundation/CUtilities_Ranges.h"
#include "platform/core/Describe.h"

DESCRIBE(CPlayerAttributes::Batting, Power, Range, Elevation, Timing)
DESCRIBE(CPlayerAttributes::Bowling, Speed, Swing, Precision, Accuracy)
DESCRIBE(CPlayerAttributes::Fielding, Agility, Endurance)
DESCRIBE(CPlayerAttributes, m_Batting, m_Bowling, m_Fielding, overallScore)

namespace {
int16_t AtLeast(int16_t lowest, int value) { return std::max(lowest, static_cast<int16_t>(value)); }
} // namespace

CPlayerAttributes::Batting::Batting(int power, int range, int elevation, int timing)
    : Power(AtLeast(Min, power)), Range(AtLeast(Min, range)), Elevation(AtLeast(Min, elevation)), Timing(AtLeast(Min, timing)) {}
int16_t CPlayerAttributes::Batting::GetOverAllBatting() const {
    return static_cast<int16_t>((Power + Range + Elevation + Timing) / 4);
}

CPlayerAttributes::Bowling::Bowling(int speed, int swing, int precision, int accuracy)
    : Speed(AtLeast(Min, speed)), Swing(AtLeast(Min, swing)), Precision(AtLeast(Min, precision)),
      Accuracy(AtLeast(Min, accuracy)) {}
int16_t CPlayerAttributes::Bowling::GetOverAllBowling() const {
    return static_cast<int16_t>((Speed + Swing + Precision + Accuracy) / 4);
}

// Fielding skills below the minimum are allowed. Only a missing value (0 or less) is replaced by the minimum.
CPlayerAttributes::Fielding::Fielding(int agility, int endurance)
    : Agility(static_cast<int16_t>(agility)), Endurance(static_cast<int16_t>(endurance)) {
    if (Agility <= 0) Agility = Min;
    if (Endurance <= 0) Endurance = Min;
}
int16_t CPlayerAttributes::Fielding::GetOverAllFielding() const { return static_cast<int16_t>((Agility + Endurance) / 2); }

CPlayerAttributes::CPlayerAttributes(const CPlayerAttributes& playerAttributes) {
    SetPlayerAttributes(playerAttributes, 0, false, false);
}

CPlayerAttributes::CPlayerAttributes(const CPlayerAttributes& playerAttributes, int percentage)
    : CPlayerAttributes(playerAttributes) {
    const int share = static_cast<int16_t>(percentage);
    for (int16_t* value :
         {&m_Batting.Power, &m_Batting.Range, &m_Batting.Elevation, &m_Batting.Timing, &m_Bowling.Speed, &m_Bowling.Swing,
          &m_Bowling.Precision, &m_Bowling.Accuracy, &m_Fielding.Agility, &m_Fielding.Endurance})
        *value = static_cast<int16_t>(*value * share / 100);
    CalculateOverallScore();
}

CPlayerAttributes& CPlayerAttributes::operator=(const CPlayerAttributes& playerAttributes) {
    SetPlayerAttributes(playerAttributes, 0, false, false);
    return *this;
}

void CPlayerAttributes::Init() { *this = CPlayerAttributes(); }

void CPlayerAttributes::SetPlayerAttributes(const CPlayerAttributes& playerAttributes, int, bool, bool) {
    m_Batting = playerAttributes.m_Batting;
    m_Bowling = playerAttributes.m_Bowling;
    m_Fielding = playerAttributes.m_Fielding;
    CalculateOverallScore();
}

void CPlayerAttributes::SetPlayerAttributesByTier(CQBModelPlayer_EPlayerLevel playerLevel) {
    const auto level = static_cast<float>(std::max(0, static_cast<int>(playerLevel)));
    const auto value = [&](int16_t min, int16_t max) {
        return static_cast<int16_t>(CUtilities::NormaliseInRange(level, 1, 15, min, max));
    };
    const int16_t batting = value(Batting::Min, Batting::Max);
    const int16_t bowling = value(Bowling::Min, Bowling::Max);
    const int16_t fielding = value(Fielding::Min, Fielding::Max);
    m_Batting = {batting, batting, batting, batting};
    m_Bowling = {bowling, bowling, bowling, bowling};
    m_Fielding = {fielding, fielding};
    CalculateOverallScore();
}

int CPlayerAttributes::SumOfSkills() const {
    return m_Batting.Power + m_Batting.Range + m_Batting.Elevation + m_Batting.Timing + m_Bowling.Speed + m_Bowling.Swing +
           m_Bowling.Precision + m_Bowling.Accuracy + m_Fielding.Agility + m_Fielding.Endurance;
}
float CPlayerAttributes::CalculateOverallScore() { return overallScore = static_cast<float>(SumOfSkills() / 10); }

float CPlayerAttributes::NormalizedRunningSpeedWhileBatting() const {
    const FloatMinMax& speed = GameplayConstants::Config::Batting::RunningSpeed;
    return CUtilities::NormaliseInRange(m_Fielding.Endurance, Fielding::Min, Fielding::Max, speed.Min, speed.Max);
}
