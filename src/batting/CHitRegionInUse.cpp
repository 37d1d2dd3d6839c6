#include "batting/CHitRegionInUse.h"
#include "batting/CBattingPrecisionMeter.h"
#include "bowling/BallPath.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Shot.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"
#include "presentation/Commentary.h"
#include "services/RemoteConfigController.h"
#include <charconv>

using Region = CGameSettings::BattingShotTimingRegion;
using Feedback = CGameSettings::ETimingFeedback;
using Selection = CGameSettings::BattingShotProbability;
using CUtilities::NormaliseInRange;

void CHitRegionInUse::Initialize() {
    RemoteConfigController::Instance->OnRemoteConfigFetchComplete.Add([this] { OnRemoteConfigFetchComplete(); });
}

// The remote value looks like "{1.5f,2f,2.5f,3f}". It is ignored unless it has four rising numbers between the beginning of the
// early zone and the end of the late zone.
void CHitRegionInUse::OnRemoteConfigFetchComplete() {
    std::string text =
        RemoteConfigController::Instance->GetValue(RemoteConfigKey::batting_perfect_region, m_DefaultBattingPerfectRegion);
    std::erase_if(text, [](char c) { return c == '{' || c == 'f' || c == '}' || c == ' '; });
    if (text.empty()) return;
    std::vector<float> limits;
    for (size_t from = 0; from <= text.size();) {
        const size_t end = std::min(text.find(',', from), text.size());
        float number = 0;
        const auto [rest, error] = std::from_chars(text.data() + from, text.data() + end, number);
        if (end > from) {
            if (error != std::errc() || rest != text.data() + end) {
                limits.clear();
                break;
            }
            limits.push_back(number);
        }
        from = end + 1;
    }
    const bool isZone = limits.size() >= 4 && limits[0] >= m_TimingBarLimits[1] && limits[3] <= m_TimingBarLimits[4] &&
                        limits[0] <= limits[1] && limits[1] <= limits[2] && limits[2] <= limits[3];
    if (!isZone) {
        DebugUtils::Error("batting_perfect_region holds no zone: " + text);
        return;
    }
    m_LeftLimitFor100Attribute = limits[0];
    m_LeftLimitFor30Attribute = limits[1];
    m_RightLimitFor30Attribute = limits[2];
    m_RightLimitFor100Attribute = limits[3];
}

float CHitRegionInUse::GetPerfectZoneValueBasedOn(float m_TimingAttribute, float min, float max) {
    return NormaliseInRange(m_TimingAttribute, 30, 100, min, max);
}
void CHitRegionInUse::SetShotTimeRegionsBy(float m_TimingAttribute) {
    const auto hub = CGameModuleHandler::Instance();
    const auto stumps = hub ? hub->StumpsModuleHandler() : Ref<CStumpsModuleHandler>();
    auto& [first, tooEarlyEnds, left, right, tooLateBegins, last] = m_TimingBarLimits;
    if (stumps && stumps->StrikerStumps()) last = stumps->StrikerStumps()->Object().Position().z;
    if (stumps && stumps->NonStrikerStumps()) first = stumps->NonStrikerStumps()->Object().Position().z;
    const float begins = GetPerfectZoneValueBasedOn(m_TimingAttribute, m_LeftLimitFor30Attribute, m_LeftLimitFor100Attribute);
    const float ends = GetPerfectZoneValueBasedOn(m_TimingAttribute, m_RightLimitFor30Attribute, m_RightLimitFor100Attribute);
    const std::array zones{&m_RegionEarlyEdge, &m_RegionEarly, &m_RegionPerfect, &m_RegionLate, &m_RegionLateEdge};
    const std::array limits{first, tooEarlyEnds, begins, ends, tooLateBegins, last};
    for (size_t i = 0; i < zones.size(); ++i) {
        zones[i]->m_ZMin = limits[i];
        zones[i]->m_ZMax = limits[i + 1];
    }
    const auto pages = VQ_UIManager::Instance();
    if (const auto meter = pages ? pages->GetPage<CBattingPrecisionMeter>(VQ_UIPage_EUIPageId::BATTING_PRECISION_TIMER_PAGE)
                                 : Ref<CBattingPrecisionMeter>())
        meter->UpdateSlopRegions(*this);
}

CHitRegionInUse::ShotData CHitRegionInUse::GetHitRegionTiming(float aBallZDepth) {
    const float z = aBallZDepth;
    const auto within = [z](const CDropSlopeRegionInUse& zone, float from, float to) {
        return NormaliseInRange(z, zone.m_ZMin, zone.m_ZMax, from, to);
    };
    const auto decide = [](Region region, float timing, Feedback feedback, Selection selection) {
        CGameSettings::TimingFeedback = feedback;
        CGameSettings::ShotProbability = selection;
        return std::pair(region, timing); // the timing, from 0 to 100
    };
    const auto judge = [&]() -> std::pair<Region, float> {
        if (z < m_RegionEarlyEdge.m_ZMin) return decide(Region::EarlyMiss, 0, Feedback::Missed, Selection::Bad_Shot_Selection);
        if (m_RegionEarlyEdge.Contains(z))
            return decide(Region::TooEarly, within(m_RegionEarlyEdge, 0, 10), Feedback::Too_Early,
                          Selection::Poor_Shot_Selection);
        if (m_RegionEarly.Contains(z)) {
            const bool isNear = z >= m_RegionEarly.Middle();
            return decide(Region::Early, within(m_RegionEarly, 10, 99), isNear ? Feedback::Well_Timed : Feedback::Early,
                          isNear ? Selection::Good_Shot_Selection : Selection::Poor_Shot_Selection);
        }
        if (m_RegionPerfect.Contains(z))
            return decide(Region::Perfect, 100, Feedback::Perfectly_Timed, Selection::Perfect_Shot_Selection);
        if (m_RegionLate.Contains(z)) {
            const bool isNear = z <= m_RegionLate.Middle();
            return decide(Region::Late, within(m_RegionLate, 99, 10), isNear ? Feedback::Well_Timed : Feedback::Late,
                          isNear ? Selection::Fair_Shot_Selection : Selection::Bad_Shot_Selection);
        }
        if (m_RegionLateEdge.Contains(z))
            return decide(Region::TooLate, within(m_RegionLateEdge, 10, 0), Feedback::Too_Late, Selection::Bad_Shot_Selection);
        return decide(Region::LateMiss, 0, Feedback::Missed, Selection::Bad_Shot_Selection);
    };
    const auto [region, timing] = judge();
    if (region == Region::EarlyMiss || region == Region::LateMiss) CGameSettings::BallCanBeHit = false;
    if (region == Region::TooEarly || region == Region::Early) CGameSettings::IsLateEdge = false;
    if (region == Region::Late || region == Region::TooLate) CGameSettings::IsLateEdge = true;
    if (region == Region::LateMiss) Commentary::Say(CGameSoundManager_CommentaryType::missShot);
    if (region != Region::Perfect) {
        if (CGameSettings::m_edgeCategory == CGameSettings::EdgeCategory::Vertical)
            CGameSettings::EdgeAngle = NormaliseInRange(timing, 0, 99, 170, 0);
        else if (CGameSettings::m_edgeCategory == CGameSettings::EdgeCategory::Horizontal)
            CGameSettings::EdgeAngle = NormaliseInRange(timing, 0, 99, 80, 55);
    }
    return m_ShotData = {region, timing / 100};
}

float CHitRegionInUse::m_ShotTimePerfection() {
    return Random::Shared().Between(0.0f, CGameSettings::ShotType == CGameSettings::EShotType::Lofted ? 0.6f : 0.2f);
}
float CHitRegionInUse::GetHitTimeByRegion(BattingShotTimingRegion shotTimingRegion) {
    const auto anywhere = [](const CDropSlopeRegionInUse& zone) { return zone.PositionAt(Random::Shared().Between(0.0f, 1.0f)); };
    const float z = [&] {
        switch (shotTimingRegion) {
        case Region::EarlyMiss: return m_RegionEarlyEdge.m_ZMin;
        case Region::TooEarly: return anywhere(m_RegionEarlyEdge);
        case Region::Early: return m_RegionEarly.PositionAt(1 - m_ShotTimePerfection());
        case Region::Perfect: return anywhere(m_RegionPerfect);
        case Region::Late: return m_RegionLate.PositionAt(m_ShotTimePerfection());
        default: return m_RegionLateEdge.m_ZMin;
        }
    }();
    return CGameSettings::m_BallHitTime = CGameModuleHandler::Instance()->GetBallPointInTrajectoryForZ(z).m_time;
}

float CHitRegionInUse::GetRelativeValues(float aBallZDepth) const {
    if (m_RegionPerfect.Contains(aBallZDepth)) return 1;
    for (const auto* zone : {&m_RegionEarly, &m_RegionLate})
        if (zone->Contains(aBallZDepth)) return NormaliseInRange(aBallZDepth, zone->m_ZMin, zone->m_ZMax, 0, 1);
    return 0;
}

void CHitRegionInUse::BatsmanStats(float aPlataeu, float aDropAngle) {
    m_Plataue = aPlataeu;
    m_DropAngle = aDropAngle;
}
float CHitRegionInUse::SetTweakedValuePerTimingRegion(float aValue, const std::array<float, 4>& a_TweakValues) {
    if (!(aValue >= 0 && aValue < 100)) return aValue;
    return aValue - a_TweakValues[static_cast<size_t>(aValue / 25)] * aValue / 100;
}

float CHitRegionInUse::m_TooEarlyValue() { return Preferences::Get("m_TooEarlyValue", -5.6f); }
float CHitRegionInUse::m_EarlyValue() { return Preferences::Get("m_EarlyValue", -1.6f); }
float CHitRegionInUse::m_PerfectValue() { return Preferences::Get("m_PerfectValue", 1.6f); }
float CHitRegionInUse::m_LateValue() { return Preferences::Get("m_LateValue", 5.6f); }
float CHitRegionInUse::m_TooLateValue() { return Preferences::Get("m_TooLateValue", 10.0f); }
void CHitRegionInUse::Set(const char* zone, float value) { Preferences::Set(zone, value); }
