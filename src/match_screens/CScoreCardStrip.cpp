/*
 * Fills one row of a score card with the figures of a batsman or a bowler and fades its text in.
 * `SetFadeInAnimation` has to be called before the row is enabled, because `OnEnable` starts
 * `FadeIn`, which reads the waiting time. Both ways of filling the row go through `Name`, which
 * also stores the player id by which the row can be found later.
 */
#include "match_screens/CScoreCardStrip.h"
#include "data/CQBModelPlayer.h"
#include "foundation/CUtilities_Text.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "scoring/CTeamDataVO.h"

using MatchPages::WriteText;

// With `time` 0.5 the text stays invisible for 1.5 seconds and is fully visible after 2, since the
// fade takes another 0.5.
void CScoreCardStrip::SetFadeInAnimation(float time) {
    if (m_TextCanvasGroup) m_TextCanvasGroup->Alpha = 0;
    m_FadeInWaitTime = time + 1;
}
void CScoreCardStrip::OnEnable() {
    if (m_TextCanvasGroup) Run(FadeIn());
}
Routine CScoreCardStrip::FadeIn() {
    co_await Seconds(m_FadeInWaitTime);
    TweenValue(&Object(), 0.0f, 1.0f, 0.5f, [text = m_TextCanvasGroup](float alpha) {
        if (text) text->Alpha = alpha;
    });
}
// This also writes the sixes, so `ShowBatsman` has to call it before it puts in dashes.
void CScoreCardStrip::Name(const CTeamDataVO& player) {
    m_playerID = player.m_ModelPlayer->m_iID;
    WriteText(m_playerName, CUtilities::ToUpper(player.m_ModelPlayer->m_strPlayerDisplayName));
    WriteText(m_Six, player.m_Sixes);
}
void CScoreCardStrip::ShowBatsman(const CTeamDataVO& player) {
    Name(player);
    WriteText(m_WicketDexcription, CUtilities::ToUpper(player.m_WicketString));
    WriteText(m_Run, player.m_RunsScored);
    WriteText(m_Ball, player.m_BallsFaced);
    WriteText(m_four, player.m_Fours);
    // Someone run out without facing a ball has a wicket text and so keeps his zeros. Dashes need
    // both an empty text and no ball faced.
    if (!player.m_WicketString.empty() || player.m_BallsFaced > 0) return;
    // a player who did not bat has no score, which is not the same as 0
    for (const auto& figure : {m_Run, m_Ball, m_four, m_Six}) WriteText(figure, "-");
}
void CScoreCardStrip::ShowBowler(const CTeamDataVO& player) {
    Name(player);
    WriteText(m_Run, player.m_RunsGiven);
    // 27 balls appear as "4.3": four overs of six and three balls more.
    WriteText(m_Ball, MatchPages::SixBallOversText(player.m_BallsBowled));
    WriteText(m_four, player.m_WicketsGained);
}

DESCRIBE(CScoreCardStrip, m_playerName, m_WicketDexcription, m_WicketTakerBowlerName, m_Run, m_Ball, m_four, m_Six, NotOutImage,
         TitleBG, m_TextCanvasGroup, m_FadeInWaitTime)
DESCRIBE(ResultScreenPlayerDetails, m_PlayerName, m_playerScoreDetailsText, m_playerBallsDetailsText)
