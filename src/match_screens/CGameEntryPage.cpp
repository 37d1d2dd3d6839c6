#include "match_screens/CGameEntryPage.h"
#include "batting/CBatsman.h"
#include "data/CGameSettings_Cards.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using MatchPages::WriteText;
namespace S = CGameSettings;

void CGameEntryPage::Init() {
    VQ_UIPage::Init();
    ShowOpeningBatsmen(this);
}
void CGameEntryPage::SetSilloutSprite(const Ref<Picture>& picture, bool isRightHanded) const {
    if (picture) picture->Shown = isRightHanded ? m_RightHandedSilloute : m_LeftHandedSilloute;
}
std::string CGameEntryPage::Name(std::string_view name) {
    const auto parts = CUtilities::GetPlayerFullName(name);
    if (parts.size() == 1) return "<b>" + parts[0] + "</b>";
    std::string text;
    for (const auto& part : parts) text += text.empty() ? part + " " : "<b>" + part + "</b> ";
    return text;
}
Task<> CGameEntryPage::ShowOpeningBatsmen(Ref<CGameEntryPage> page) {
    const int team = CGameFSM::S_FSM->MatchScoreManager->BattingSide()->m_TeamId;
    using Page = CGameEntryPage;
    const auto hub = CGameModuleHandler::Instance();
    const struct {
        Ref<CBatsman> Who;
        Ref<Label> Page::*Name, Page::*Hand, Page::*Level;
        Ref<Picture> Page::*Face, Page::*Flag, Page::*Silhouette, Page::*Bat, Page::*OverseasIcon;
        float Right, Left; // angle of the bat icon in degrees, for a right-handed and for a left-handed batsman
    } batsmen[] = {{hub->GetStriker(), &Page::StrikerFname, &Page::StrikerBattingHand, &Page::StrikerOverAll, &Page::StrikerImage,
                    &Page::StrikerTeamFlag, &Page::m_StrikerSilloute, &Page::m_StrikerBatIcon, &Page::AirPlaneStrikerImage, 0,
                    90},
                   {hub->GetNonStriker(), &Page::NonStrikerFname, &Page::NonStrikerBattingHand, &Page::NonStrikerOverAll,
                    &Page::NonStrikerImage, &Page::NonStrikerTeamFlag, &Page::m_NonStrikerSilloute, &Page::m_NonStrikerBatIcon,
                    &Page::AirPlaneNonStrikerImage, -90, 0}};
    for (const auto& batsman : batsmen) {
        if (!batsman.Who || !batsman.Who->QBPlayer()) co_return;
        auto& cards = *page;
        const auto player = batsman.Who->QBPlayer();
        const bool isRight = player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Right;
        WriteText(cards.*batsman.Name, Name(player->m_strPlayerName));
        WriteText(cards.*batsman.Hand, isRight ? "RIGHT HAND BATTER" : "LEFT HAND BATTER");
        WriteText(cards.*batsman.Level, "");
        if (const auto& face = cards.*batsman.Face) face->Shown = CGameFSM::S_FSM->GetPlayerImageById(player->m_iID);
        MatchPages::ShowFlag(cards.*batsman.Flag, team);
        cards.SetSilloutSprite(cards.*batsman.Silhouette, isRight);
        if (const auto& bat = cards.*batsman.Bat)
            bat->Object().SetLocalRotation(FromEuler({0, 0, isRight ? batsman.Right : batsman.Left}));
        if (const auto& plane = cards.*batsman.OverseasIcon) plane->Object().SetActive(false);
    }
    // the answer may come after the page has closed, so `page` is checked from here on
    co_await S::GetPlayerCardsFromServer(team);
    for (const auto& batsman : batsmen) {
        if (!page || !batsman.Who) co_return;
        const float level = co_await S::GetPlayerBattingCurrentLevel(batsman.Who->QBPlayer()->m_iID);
        if (page) WriteText((*page).*batsman.Level, static_cast<int>(Round(level)));
    }
}

DESCRIBE(CGameEntryPage, StrikerFname, StrikerBattingHand, StrikerOverAll, NonStrikerFname, NonStrikerBattingHand,
         NonStrikerOverAll, StrikerTeamFlag, m_StrikerSilloute, m_StrikerBatIcon, AirPlaneStrikerImage, StrikerImage,
         NonStrikerTeamFlag, m_NonStrikerSilloute, m_NonStrikerBatIcon, AirPlaneNonStrikerImage, NonStrikerImage,
         m_RightHandedSilloute, m_LeftHandedSilloute, m_SrikerTotalMatches, m_StrikerTotalRuns, m_StrikerFiftyPlusCount,
         m_StrikerStrikeRate, m_NonSrikerTotalMatches, m_NonStrikerTotalRuns, m_NonStrikerFiftyPlusCount, m_NonStrikerStrikeRate)
