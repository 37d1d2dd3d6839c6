#include "match_screens/CNewBatsmanPopups.h"
#include "batting/CBatsman.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Sides.h"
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
#include "scoring/CTeamDataVO.h"

using MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
int BattingTeam() { return CGameFSM::S_FSM->MatchScoreManager->BattingSide()->m_TeamId; }
void ShowFace(const Ref<Picture>& picture, int playerId) {
    if (picture) picture->Shown = CGameFSM::S_FSM->GetPlayerImageById(playerId);
}
// The user's batsmen are rated with the upgrades that the user has bought, the opponent's batsmen without any.
Task<int> BattingRatingOf(std::shared_ptr<CQBModelPlayer> player) {
    if (!S::IsPlayerBatting) co_return player->m_PlayerAttributes.m_Batting.GetOverAllBatting();
    co_return static_cast<int>(Round(co_await S::GetPlayerBattingCurrentLevel(player->m_iID)));
}
} // namespace

// --- The batsman who is out

void CNewBatsmanExitPage::SetCallBack() { ShowBatsmanOutPopup(this); }
Task<> CNewBatsmanExitPage::ShowBatsmanOutPopup(Ref<CNewBatsmanExitPage> page) {
    MatchPages::ShowFlag(page->teamIcon, BattingTeam());
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker(), nonStriker = hub->GetNonStriker();
    const auto batsman = striker && striker->m_IsBatsmanOut         ? striker
                         : nonStriker && nonStriker->m_IsBatsmanOut ? nonStriker
                                                                    : Ref<CBatsman>();
    if (!batsman) co_return;
    const int id = batsman->QBPlayer()->m_iID;
    ShowFace(page->m_Face, id);
    const auto names = CUtilities::GetPlayerFullName(batsman->QBPlayer()->m_strPlayerName);
    if (!names.empty()) WriteText(page->m_BatsmanOutNameTxt, names.size() > 1 ? names[0] + " <b>" + names[1] + "</b>" : names[0]);
    const auto player = CGameFSM::S_FSM->MatchScoreManager->BattingSide()->GetPlayerByID(id);
    if (!player) co_return;
    std::string wicket = player->m_WicketString;
    if (const auto at = wicket.find("run out"); at != std::string::npos) wicket.replace(at, 7, "RUN OUT");
    WriteText(page->m_BatsmanOutRunsTxt, player->m_RunsScored);
    WriteText(page->m_BatsmanOutBallsTxt, "[" + std::to_string(player->m_BallsFaced) + "]");
    WriteText(page->m_BatsmanOutDescTxt, wicket);
    WriteText(page->m_BatsmanOutFoursTxt, player->m_Fours);
    WriteText(page->m_BatsmanOutSixesTxt, player->m_Sixes);
    WriteText(page->m_BatsmanOutStrikeRateTxt,
              CUtilities::RoundToTwoDecimalPlaces01(static_cast<float>(player->m_RunsScored) * 100 /
                                                    std::max<float>(1, player->m_BallsFaced)));
    const int level = co_await BattingRatingOf(batsman->QBPlayer());
    if (page) WriteText(page->m_playerOverall, level);
}

// --- The next batsman

void CNewBatsmanEntryPage::SetCallBack() {
    const auto replaced = [](const Ref<CBatsman>& batsman) { return batsman && std::exchange(batsman->m_IsBatsmanOut, false); };
    const auto hub = CGameModuleHandler::Instance();
    const bool striker = replaced(hub->GetStriker()), nonStriker = replaced(hub->GetNonStriker());
    // Usually the next batsman has already set these two flags when starting to walk in, but this page can open earlier.
    if (!S::m_IsStrikerOutOnLastBall && !S::m_IsNonStrikerOutOnLastBall) {
        S::m_IsStrikerOutOnLastBall = striker;
        S::m_IsNonStrikerOutOnLastBall = nonStriker;
    }
    S::OutBatsman = {};
    ShowBatsmanInPopup(this);
}
void CNewBatsmanEntryPage::SetSilloutSprite(Ref<Picture> SillouteImage, bool m_IsRightHandedBatsman) {
    if (SillouteImage) SillouteImage->Shown = m_IsRightHandedBatsman ? m_RightHandedSilloute : m_LeftHandedSilloute;
}
Task<> CNewBatsmanEntryPage::ShowBatsmanInPopup(Ref<CNewBatsmanEntryPage> page) {
    const auto hub = CGameModuleHandler::Instance();
    MatchPages::ShowFlag(page->teamFlag, BattingTeam());
    const auto batsman = S::m_IsStrikerOutOnLastBall      ? hub->GetStriker()
                         : S::m_IsNonStrikerOutOnLastBall ? hub->GetNonStriker()
                                                          : Ref<CBatsman>();
    co_await S::GetPlayerCardsFromServer(BattingTeam());
    if (!page) co_return;
    WriteText(page->m_BatsManFName, "");
    if (batsman && batsman->QBPlayer()) {
        const auto player = batsman->QBPlayer();
        ShowFace(page->m_Face, player->m_iID);
        const bool isRight = player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Right;
        WriteText(page->m_BatsmanInHandedTypeTxt, isRight ? "RIGHT HAND BATTER" : "LEFT HAND BATTER");
        page->SetSilloutSprite(page->m_SillouteImage, isRight);
        if (page->m_StrikerBatIcon) page->m_StrikerBatIcon->Object().SetLocalRotation(FromEuler({0, 0, isRight ? 0 : 90}));
        std::string name;
        for (const auto& part : CUtilities::GetPlayerFullName(player->m_strPlayerName))
            name += name.empty() ? part + " " : "<b>" + part + "</b> ";
        WriteText(page->m_BatsManFName, name);
        const int level = co_await BattingRatingOf(player);
        if (!page) co_return;
        WriteText(page->m_playerOverall, level);
    }
    hub->UpdateScore();
    hub->SetDefaultResourceForBatsman();
}

DESCRIBE(CNewBatsmanExitPage, m_BatsmanOutNameTxt, m_BatsmanOutRunsTxt, m_BatsmanOutBallsTxt, m_BatsmanOutDescTxt,
         m_BatsmanOutFoursTxt, m_BatsmanOutSixesTxt, m_BatsmanOutStrikeRateTxt, m_playerOverall, teamIcon, m_Face)
DESCRIBE(CNewBatsmanEntryPage, m_BatsManFName, m_BatsmanInHandedTypeTxt, m_playerOverall, teamFlag, m_Face, m_SillouteImage,
         m_StrikerBatIcon, m_RightHandedSilloute, m_LeftHandedSilloute)
