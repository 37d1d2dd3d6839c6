#pragma once
#include "foundation/VQ_UIPage.h"

class CBatsman;
class Label;
class Picture;
struct Sprite;

// Shows a card for each of the two opening batsmen while they walk in.
class CGameEntryPage : public VQ_UIPage {
public:
    Ref<Label> StrikerFname, StrikerBattingHand, StrikerOverAll, NonStrikerFname, NonStrikerBattingHand, NonStrikerOverAll;
    Ref<Picture> StrikerTeamFlag, m_StrikerSilloute, m_StrikerBatIcon, AirPlaneStrikerImage, StrikerImage;
    Ref<Picture> NonStrikerTeamFlag, m_NonStrikerSilloute, m_NonStrikerBatIcon, AirPlaneNonStrikerImage, NonStrikerImage;
    std::shared_ptr<const Sprite> m_RightHandedSilloute, m_LeftHandedSilloute;
    // labels for the batsmen's career statistics, which are not filled in yet
    Ref<Label> m_SrikerTotalMatches, m_StrikerTotalRuns, m_StrikerFiftyPlusCount, m_StrikerStrikeRate;
    Ref<Label> m_NonSrikerTotalMatches, m_NonStrikerTotalRuns, m_NonStrikerFiftyPlusCount, m_NonStrikerStrikeRate;

    void Init() override;
    void SetSilloutSprite(const Ref<Picture>& picture, bool isRightHanded) const;
    static std::string Name(std::string_view name); // such as "A <b>B</b> ", or "<b>A</b>" for a single word

private:
    static Task<> ShowOpeningBatsmen(Ref<CGameEntryPage> page);
};
